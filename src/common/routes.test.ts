/*
 * Compares whole addresses, so the order of the query fields counts as much as their values. The
 * table checks which page a community entry opens, the second test how the builders treat empty
 * values and special characters.
 */
import { expect, test } from 'vitest'
import {
  communityPage,
  editPage,
  itemPage,
  groupManagePage,
  kindPage,
  type PostAddress,
} from './routes'

test.each<[post: PostAddress, page: string]>([
  [
    { id: 3, identity: 'community_cafe', postType: 'cafe' },
    '/pages/community/group/main?id=3&cafeId=3&postType=cafe&identity=community_cafe',
  ],
  [
    { id: 3, postType: 'group' },
    '/pages/community/group/main?id=3&identity=local_group&postType=group',
  ],
  // An article has the post type of the cafe that it stands in.
  [
    { id: 3, cafeId: 9, identity: 'community_article', postType: 'cafe' },
    '/pages/community/detail/detail?id=3&videoId=3&cafeId=9&postType=cafe&identity=community_article',
  ],
])('the entry %j opens %s', (post, page) => {
  expect(communityPage(post)).toBe(page)
})

test('addresses encode their values and leave out what is not known', () => {
  expect(itemPage({ id: 5, commonId: 0, scene: '' })).toBe('/pages/home/detail/detail?id=5')
  expect(kindPage('lesson', 4)).toBe('/pages/lesson/detail?post_id=4')
  // An unencoded "&" in the name would start a new query field.
  expect(groupManagePage({ cafeId: 7, groupId: 0, cafeName: '金&李' })).toBe(
    '/pages/community/group/manage?cafeId=7&cafeName=%E9%87%91%26%E6%9D%8E',
  )
  // Here 0 stays: `editPage` leaves out only undefined, while `groupManagePage` above drops its
  // `groupId` of 0 too.
  expect(editPage('car', { items_id: 5, items_commonid: 0 })).toBe(
    '/pages/publish/usedCar/form?mode=edit&items_id=5&items_commonid=0',
  )
})
