/*
 * Only a lower-case "cancel" inside errMsg counts as a closed picker, wherever it stands there.
 */
import { expect, test } from 'vitest'
import { isCancelError } from './publish'

test.each([
  [{ errMsg: 'pickImages:fail cancel' }, true],
  [{ errMsg: 'Cancel' }, false],
  [{ message: 'cancel' }, false],
  [undefined, false],
])('%j is a cancelled picker: %s', (error, expected) => {
  expect(isCancelError(error)).toBe(expected)
})
