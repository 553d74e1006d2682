/*
 * Checks the way from an address to a post: identity and post type give the kind, the kind picks
 * the reader, and the reader turns the test service's answer into one common shape. The last two
 * cases queue an answer of their own before the call.
 */
import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import { communityPage } from '~/common/routes'
import { fetchPostDetail, postKindOf } from './details'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

// A known identity wins over the post type, so an article in a "group" stays an article. With no
// identity, "business" means a demand. Meetings and cafes open the group page, the others the
// detail page.
it.each([
  ['local_life', 'cafe', 'lifePost', 'detail/detail'],
  ['community_article', 'cafe', 'article', 'detail/detail'],
  ['community_article', 'group', 'article', 'detail/detail'],
  ['local_business', 'group', 'business', 'detail/detail'],
  ['local_group', 'normal', 'meeting', 'group/main'],
  ['community_cafe', '', 'cafe', 'group/main'],
  ['demand', 'business', 'demand', 'detail/detail'],
  ['', 'group', 'meeting', 'group/main'],
  ['', 'cafe', 'cafe', 'group/main'],
  ['', 'business', 'demand', 'detail/detail'],
  ['', 'normal', 'news', 'detail/detail'],
])('identity %j with post type %j is a %s', (identity, postType, kind, page) => {
  expect(postKindOf({ identity, postType })).toBe(kind)
  expect(communityPage({ id: 7, identity, postType })).toContain(`/community/${page}?`)
})

// The last column holds what sets a kind apart, including zeros for what its reader leaves unset.
it.each([
  ['lifePost', 13, '橘猫', { canEdit: false }],
  ['article', 42, '雪地露营', { cafeId: 7, place: '安图' }],
  ['business', 53, '냉면', { hours: '11:00 - 20:00', rating: 0, views: 0 }],
  ['meeting', 21, '帽儿山', { memberId: 103 }],
  ['cafe', 7, '캠핑', { cafeId: 7 }],
  ['demand', 71, '早市', { phone: '13700000105', rating: 0 }],
  ['news', 72, '下雪', { rating: 0 }],
] as const)('reads a %s', async (kind, id, title, told) => {
  const post = await fetchPostDetail(kind, id)
  expect(post.title).toContain(title)
  // An empty text would itself become the value tested, so this one line demands both a text and a
  // picture.
  expect(post.text && post.images[0]).toMatch(/^http/)
  expect(post).toMatchObject({ id, ...told })
})

// The article has no origin, so its author stands in as the place, and a number could show up in
// either field.
it('never shows an author by their number', async () => {
  const article_info = { article_id: 3, article_title: '周末', article_author: '13800001234' }
  const text = JSON.stringify({ code: 0, data: { article_info } })
  phone.service.next({ action: 'community_hub/article_detail', text })
  const { place, authorName } = await fetchPostDetail('article', 3)
  expect(place + authorName).not.toContain('138')
})

// A null record has to end in a rejection, not in a blank post.
it('takes an empty answer for none', async () => {
  phone.service.next({ action: 'neighborhood_hub/life_detail', data: { article_info: null } })
  await expect(fetchPostDetail('lifePost', 13)).rejects.toThrow()
})
