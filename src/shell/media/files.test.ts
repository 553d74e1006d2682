/*
 * Checks the paths that keepFile makes from awkward file names, and that localFile gives back the
 * very same file.
 */
import { expect, test } from 'vitest'
import { keepFile, localFile } from './files'

// The run " #" becomes one hyphen. "quicktime" is too long to count as an ending, so the type
// gives "mov".
test.each([
  ['IMG 01.JPG', 'image/jpeg', /^local\/[\w-]+\/IMG-01\.jpg$/],
  ['사진 #1?.png', 'image/png', /^local\/[\w-]+\/사진-1-\.png$/],
  ['photo', 'image/jpeg', /^local\/[\w-]+\/photo\.jpg$/],
  ['clip.quicktime', 'video/quicktime', /^local\/[\w-]+\/clip\.mov$/],
])('%s gets a path that forms can carry', (name, type, path) => {
  const file = new File(['content'], name, { type })
  const kept = keepFile(file)
  expect(kept).toMatch(path)
  expect(localFile(kept)).toBe(file)
})
