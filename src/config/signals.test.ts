/*
 * Follows one signal from emitEvent through its read function to a page's listener, until the page
 * unloads.
 */
import { expect, it } from 'vitest'
import { createTestPlatform, openTestPage } from '../../tests/support/platform'
import { emitEvent } from '~/platform/bus'
import { onEvent } from '~/platform/page'
import { events } from './signals'

it('tells a page of events for as long as it is open, and only of those that can be read', () => {
  createTestPlatform()
  const heard: number[] = []
  const { page } = openTestPage(() =>
    onEvent(events.itemComments, ({ count }) => heard.push(count)),
  )
  emitEvent(events.itemComments, { itemsId: 7, count: 2 })
  // A bare string has no itemsId, so read answers undefined and the listener isn't called.
  emitEvent('used-comment-updated', 'nothing that can be read')
  page.run('unload')
  emitEvent(events.itemComments, { itemsId: 7, count: 3 })
  expect(heard).toEqual([2])
})
