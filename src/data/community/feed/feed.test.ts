/*
 * Runs the feed's mappers and requests against a simulated platform. A test queues the answers it
 * needs by action, makes the call, then looks at the result or at the calls that the service
 * recorded. Answers have to be queued before the call that uses them, and tests that act as a
 * member log in first.
 */
import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../../tests/support/platform'
import { addComment, removeComment, toggleHubLike } from './actions'
import { attachCommentCounts } from './commentCounts'
import { fetchComments, mapComment } from './comments'
import { mapFeedItem } from './item'
import { fetchNeighborhoodSection } from './sections'

let phone: TestPlatform
// A new platform for each test: `calls[0]` must be the first request of the test itself, not one
// left by another.
beforeEach(() => {
  phone = createTestPlatform()
})

const COMMENTS = 'neighborhood_hub/comment_list'
const answer = (data: object) => JSON.stringify({ code: 0, data })

// A cafe is asked for by its `cafe_id`, 12, and not by its `id`, 7. The source type and the
// identity outrank the post type: "Theme" with `post_type: 'cafe'` asks for post 7. The last two
// entries have no target, so no request goes out.
it.each([
  [{ id: 7, source_type: 'cafe', cafe_id: 12 }, 'cafe 12'],
  [{ id: 7, source_type: 'Theme', cafe_id: 12, post_type: 'cafe' }, 'post 7'],
  [{ id: 7, identity: 'local_life' }, 'life 7'],
  [{ id: 7, identity: 'community_article', post_type: 'group' }, 'post 7'],
  [{ group_id: 7, post_type: 'group' }, 'meeting 7'],
  [{ id: 7, identity: 'local_business' }, undefined],
  [{ id: 0, identity: 'local_life' }, undefined],
])('asks for the comments of %o at %s', async (item, target) => {
  await attachCommentCounts([item])
  const sent = phone.service.calls[0]?.fields
  // Stays undefined when nothing was sent, which is what the rows without a target expect.
  expect(sent && `${sent.target_type} ${sent.target_id}`).toBe(target)
})

it('counts comments entry by entry, and keeps the sent count where that fails', async () => {
  // One answer per entry, in the order of the entries. A null count is read as 0, the nested '9'
  // as 9; the reply without a count and the dropped connection both leave the 5 that the entry
  // came with.
  phone.service.next({ action: COMMENTS, text: answer({ comment_count: null }) })
  phone.service.next({ action: COMMENTS, text: answer({ data: { count: '9' } }) })
  phone.service.next({ action: COMMENTS, text: answer({}) })
  phone.service.next({ action: COMMENTS, drop: true })
  const items = [1, 2, 3, 4].map((id) => ({ id, source_type: 'life', comment_count: 5 }))
  const counted = await attachCommentCounts(items)
  expect(counted.map((item) => mapFeedItem(item).commentCount)).toEqual([0, 9, 5, 5])
})

it('reads an entry, full and sparse', () => {
  // `comment_count: 0` must win over `reply_count: 5`, and "Store" must find its tag despite the
  // capital letter.
  const cafe = {
    identity: 'community_cafe',
    cafe_type: 'Store',
    cafe_name: '延吉妈妈群',
    comment_count: 0,
    reply_count: 5,
  }
  expect(mapFeedItem(cafe, 'cafe')).toMatchObject({
    memberName: '延吉妈妈群',
    tags: ['商家群'],
    commentCount: 0,
    section: 'cafe',
  })
  // A name that is a phone number gives way to the default one, and a post without a `class_name`
  // gets no tag, not an empty one.
  expect(mapFeedItem({ identity: 'local_life', member_name: '13800001234' })).toMatchObject({
    memberName: '会员',
    tags: [],
    postType: 'normal',
    images: [],
  })
})

it('lets owners edit and delete their comments', () => {
  expect(mapComment({ is_owner: 1, member_name: '13800001234', comment: '真好' })).toMatchObject({
    name: '会员',
    avatarInitial: '会',
    canEdit: true,
    canDelete: true,
    viewerIsOwner: true,
    text: { ko: '真好', 'zh-Hans': '真好' },
  })
})

it('shows comments to visitors', async () => {
  // The answer holds no count, so the 2 comes from the length of the list.
  phone.service.next({ action: COMMENTS, text: answer({ comments: [{ id: 1 }, { id: 2 }] }) })
  expect((await fetchComments('life', 24)).count).toBe(2)
  const [call] = phone.service.calls
  expect(call?.fields.key).toBe('')
  expect(call?.headers).not.toHaveProperty('token')
})

// The first reply says nothing about the state, so the `liked: true` that was passed in stands; in
// the second, `viewer_liked: 0` overrules it. Without a count in the reply the result is NaN,
// which can't be mistaken for 0 likes.
it.each([
  [{ count: 7 }, true, 7],
  [{ viewer_liked: 0, like_count: 57 }, false, 57],
  // The page keeps the count that it shows.
  [{}, true, NaN],
])('a like answered with %o', async (data, liked, likeCount) => {
  await phone.login()
  phone.service.next({ action: 'member_neighborhood_hub/toggle_like', text: answer(data) })
  const result = await toggleHubLike({ targetType: 'post', targetId: 3, liked: true })
  expect(result).toMatchObject({ liked, likeCount })
})

it('shows a new comment to its author and in the feed', async () => {
  await phone.login()
  // No answers are queued here: adding, listing, the feed and removing all work on the platform's
  // own data. Their counts must therefore agree: n before, n + 1 after adding and in the feed, n
  // again after removing.
  const target = { targetType: 'meeting', targetId: 21 }
  const before = (await fetchComments('meeting', 21)).count
  const { comment, count } = await addComment({ ...target, content: '带狗来可以吗？' })
  expect(count).toBe(before + 1)

  const { list } = await fetchComments('meeting', 21)
  expect(list.find(({ id }) => id === comment?.id)).toMatchObject({
    content: '带狗来可以吗？',
    name: '小梅',
    canDelete: true,
  })
  const feed = await fetchNeighborhoodSection('meeting')
  expect(feed.list.find(({ id }) => id === 21)?.commentCount).toBe(count)

  const removed = await removeComment({ ...target, commentId: comment?.id })
  expect(removed).toMatchObject({ commentId: comment?.id, count: before })
})
