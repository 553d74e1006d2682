/*
 * Checks that a list is asked for again without content_lang only when a language was chosen and
 * the first reply has neither rows nor pages.
 */
import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { setContentLanguageFilter } from '~/texts/contentLanguage'
import { requestWithLanguageFallback } from './request'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

const row = { title: '자전거' }

it.each([
  ['ko', { items_list: [] }, 0, ['ko', undefined]],
  ['ko', {}, undefined, ['ko', undefined]],
  ['ko', { items_list: [] }, 3, ['ko']],
  ['ko', { items_list: [row] }, 0, ['ko']],
  ['all', { items_list: [] }, 0, [undefined]],
])('with the filter %s and an answer of %o, %o pages', async (filter, data, pages, sent) => {
  setContentLanguageFilter(filter)
  // JSON.stringify leaves out an undefined page_total, so the second case has no page count at
  // all, which counts as 0 pages.
  const text = JSON.stringify({ code: 0, data, page_total: pages })
  phone.service.next({ action: 'used_home/items_list', times: 2, text })
  await requestWithLanguageFallback('used_home', 'items_list', { curpage: 1 }, {}, 'items_list')
  expect(phone.service.calls.map((call) => call.fields.content_lang)).toEqual(sent)
})
