// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { createApp, h, shallowRef } from 'vue'
import { createTestPlatform, openTestPage } from '../../../../tests/support/platform'
import { noArea } from '~/data/community/publish'
import { pageContextKey, usePage } from '~/platform/page'
import PostAreaRow from './PostAreaRow.vue'

test('a post begins in the first district of the capital, by the ids of the backend', async () => {
  const { service } = createTestPlatform()
  const yanji = {
    area_id: 501,
    area_name: '延吉',
    children: [{ area_id: 511, area_name: '河南区' }],
  }
  // The row has to hand on the ids of this tree, 501 and 511, as they came; a choice made from
  // another list would miss them.
  service.next({ action: 'area/flea_region_tree', data: { area_list: [yanji] } })
  const area = shallowRef(noArea)
  const { state: page } = openTestPage(usePage)
  createApp(() =>
    h(PostAreaRow, {
      label: '地区',
      placeholder: '',
      modelValue: area.value,
      'onUpdate:modelValue': (next) => (area.value = next),
    }),
  )
    .provide(pageContextKey, page)
    .mount(document.createElement('div'))
  // Nobody taps here: the row chooses by itself once the region request is answered, so the check
  // is repeated until the update has reached `area`.
  await vi.waitFor(() =>
    expect(area.value).toMatchObject({ cityId: 501, districtId: 511, district: '河南区' }),
  )
})
