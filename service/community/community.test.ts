/*
 * Checks the community calls through the service, with one caller for each login and a guest for
 * what anyone may see. Each test makes its own service, so changes to members, comments or ratings
 * don't reach the next one. Most tests change something through one call and read it back through
 * another, because the same entry is shown in feeds, detail pages and lists that have to agree. In
 * the replies, code 0 is success and code 1 a refusal.
 */
import { expect, test } from 'vitest'
import { column, createCaller, pictureNames } from '../../tests/support/service'
import { community } from './entries'

const feed = 'neighborhood_hub/section_feed'
const hub = 'member_neighborhood_hub'
const cafes = 'member_community_hub'

type Row = Record<string, unknown>
type Caller = ReturnType<typeof createCaller>['guest']

/**
 * Numbers repeat between kinds of entries, so a row is matched by identity and number together.
 * The high limit keeps it from falling off the page.
 */
const rowOf = async (call: Caller, section: string, identity: string, id: number) => {
  const { data } = await call(feed, { section, limit: 99 })
  return (data.lists as Row[]).find((row) => row.identity === identity && row.id === id)
}

test.each([
  // All but the second have the same number: it alone must never decide.
  { type: 'life', id: 7, section: 'life', identity: 'local_life' },
  { type: 'post', id: 42, section: 'cafe', identity: 'community_article' },
  { type: 'meeting', id: 7, section: 'meeting', identity: 'local_group' },
  { type: 'cafe', id: 7, section: 'cafe', identity: 'community_cafe' },
])('likes and comments of a $type count alike wherever it stands', async (kind) => {
  const { as, guest } = createCaller()
  const sora = await as('sora')
  const target = { target_type: kind.type, target_id: kind.id }
  const counts = async () => {
    const rows = [
      await rowOf(guest, kind.section, kind.identity, kind.id),
      await rowOf(guest, 'latest', kind.identity, kind.id),
    ]
    // One comment is asked for, yet the count has to be that of all comments, as in the feed row.
    const listed = await guest('neighborhood_hub/comment_list', { ...target, limit: 1 })
    // The mixed feed and the section have to show the very same row, not just the same counts.
    expect(rows[1]).toEqual(rows[0])
    expect(listed.data.comment_count).toBe(rows[0]?.comment_count)
    return [Number(rows[0]?.like_count), Number(rows[0]?.comment_count)] as const
  }
  const [likes, comments] = await counts()

  const like = () => sora(`${hub}/toggle_like`, { ...target, liked: 1 })
  await like()
  // The second like leaves the count at one more than before: `liked` sets a state and doesn't add
  // up.
  expect((await like()).data).toEqual({ viewer_liked: 1, like_count: likes + 1 })
  const added = await sora(`${hub}/add_comment`, { ...target, content: '안녕하세요' })
  const { comment_id } = added.data.comment as Row
  expect(await counts()).toEqual([likes + 1, comments + 1])
  const mine = await sora(`${hub}/liked_list`)
  expect(mine.data).toMatchObject({ count: 1, lists: [{ ...target, identity: kind.identity }] })

  const removal = { ...target, comment_id }
  const stranger = await as('xiaomei')
  // Another member can't delete the comment; its author can, in the next call.
  expect(await stranger(`${hub}/delete_comment`, removal)).toMatchObject({ code: 1 })
  await sora(`${hub}/delete_comment`, removal)
  await sora(`${hub}/toggle_like`, { ...target, liked: 0 })
  // Taking back the like and the comment leads to the first numbers again, so neither leaves a
  // trace in the counts.
  expect(await counts()).toEqual([likes, comments])
})

// Three roles meet at cafe 7: a manager, a plain member, and an applicant, number 101, whose
// request is already waiting.
test('approving makes a member, for managers only and once', async () => {
  const { as } = createCaller()
  const [manager, member, applicant] = [
    await as('wangshifu'),
    await as('13800001234'),
    await as('xiaomei'),
  ]
  const cafe = async (call: Caller) =>
    (await call('community_hub/cafe_detail', { cafe_id: 7 })).data
  const joined = async () =>
    column(await applicant(`${cafes}/my_joined_cafes`), 'items_list', 'cafe_id')
  const before = await cafe(applicant)
  // Join state 2 is a waiting request. The applicant is told of 0 pending requests although their
  // own is among them, as that number is for managers.
  expect(before).toMatchObject({
    viewer_join_state: 2,
    viewer_role: 'guest',
    pending_join_count: 0,
  })
  expect(await joined()).not.toContain(7)

  const approval = { cafe_id: 7, member_id: 101, decision: 'approve' }
  expect(await member(`${cafes}/review_cafe_join`, approval)).toMatchObject({ code: 1 })
  // The count taken before the approval doesn't include the applicant, so approving has to add
  // exactly one.
  const count = Number((before.cafe_info as Row).member_count) + 1
  expect(await manager(`${cafes}/review_cafe_join`, approval)).toMatchObject({
    data: { member_count: count, join_state: 1 },
  })
  // The request is used up by the first approval. A second one is refused and, as the next check
  // shows, doesn't raise the count again.
  expect(await manager(`${cafes}/review_cafe_join`, approval)).toMatchObject({ code: 1 })

  expect(await cafe(applicant)).toMatchObject({
    viewer_join_state: 1,
    viewer_role: 'member',
    cafe_info: { member_count: count },
  })
  expect(await joined()).toContain(7)
  const waiting = await manager(`${cafes}/cafe_join_requests`, { cafe_id: 7 })
  // Only the approved request has gone; that of member 104 still waits.
  expect(waiting.data).toMatchObject({ count: 1, items: [{ member_id: 104 }] })
})

// Cafe 32 and meeting 21 belong together, so a change made on one side has to show on the other.
test('a cafe and its meeting have the same members', async () => {
  const { as } = createCaller()
  const [owner, member] = [await as('13800001234'), await as('xiaomei')]
  // Reads both pages as the same member: the two lists of numbers, then that member's join state
  // as each page tells it.
  const sides = async () => {
    const cafe = await member('community_hub/cafe_detail', { cafe_id: 32 })
    const meeting = await member('neighborhood_hub/meeting_detail', { group_id: 21 })
    return [
      column(cafe, 'member_list', 'member_id'),
      column(meeting, 'members', 'member_id'),
      [cafe.data.local_group_viewer_join_state, meeting.data.viewer_join_state],
    ]
  }
  // The order is compared too, not only who is in the list.
  const all = [103, 101, 105, 109, 113, 107]
  expect(await sides()).toEqual([all, all, [1, 1]])
  const removal = { cafe_id: 32, member_id: 101 }
  // Number 101 is the caller, and still the call is refused: removing is for the owner, even when
  // it is about oneself.
  expect(await member(`${cafes}/remove_cafe_member`, removal)).toMatchObject({ code: 1 })
  expect(await owner(`${cafes}/remove_cafe_member`, removal)).toMatchObject({ code: 0 })
  const others = all.filter((id) => id !== 101)
  // The removed member is the one who reads the pages, so both join states fall from 1 to 0.
  expect(await sides()).toEqual([others, others, [0, 0]])
})

test('a cafe and its meeting are talked about in one place', async () => {
  const { as, guest } = createCaller()
  const target = { target_type: 'cafe', target_id: 32 }
  await (
    await as('sora')
  )(`${hub}/add_comment`, { ...target, content: '저도 갈게요' })
  const { data } = await guest('neighborhood_hub/comment_list', {
    target_type: 'meeting',
    target_id: 21,
  })
  // Written under the cafe and read under the meeting, where the newest comment stands first.
  expect((data.comment_list as Row[])[0]).toMatchObject({ content: '저도 갈게요' })
  const cafe = await rowOf(guest, 'cafe', 'community_cafe', 32)
  expect(cafe?.comment_count).toBe(data.comment_count)
})

// The words may be a whole title with its punctuation or a single word. With a limit of 5 the post
// also has to be among the first matches.
test('the posts that clients pin are found by their words', async () => {
  const { guest } = createCaller()
  for (const [section, keyword, id] of [
    ['life', '延吉美食探店：全州拌饭、真的没让人失望！', 24],
    ['meeting', '延吉青少年网球俱乐部招募新成员', 8],
    ['meeting', '吉他', 7],
  ] as const) {
    const found = await guest(feed, { section, keyword, limit: 5 })
    expect(column(found, 'lists', 'id')).toContain(id)
  }
})

test('every picture of the samples exists', () => {
  const { list } = community(createCaller().service.world)
  const named = list.flatMap(({ pictures }) => pictures)
  // Comparing the missing names with an empty list makes a failure say which pictures they are.
  expect(named.filter((name) => !pictureNames.includes(name))).toEqual([])
})

test('who asks to join waits for the managers, becomes a member and may leave', async () => {
  const { as, guest } = createCaller()
  const [owner, sora] = [await as('xiaomei'), await as('sora')]
  const cafe = { cafe_id: 34 }
  const count = async () =>
    ((await guest('community_hub/cafe_detail', cafe)).data.cafe_info as Row).member_count
  const before = Number(await count())

  // While the request waits, the member count stays as it was.
  const asked = { join_status: 'pending', pending_review: 1, member_count: before }
  expect((await sora(`${cafes}/join_cafe`, cafe)).data).toMatchObject(asked)
  expect((await sora(`${cafes}/join_cafe`, cafe)).data).toMatchObject(asked)
  const waiting = column(await owner(`${cafes}/cafe_join_requests`, cafe), 'items', 'member_id')
  // Asking twice leaves one request. The filter would show number 106 twice if the second had been
  // added.
  expect(waiting.filter((id) => id === 106)).toEqual([106])
  await owner(`${cafes}/review_cafe_join`, { ...cafe, member_id: 106, decision: 'approve' })
  expect(await count()).toBe(before + 1)

  const left = { join_status: 'none', member_count: before }
  expect((await sora(`${cafes}/leave_cafe`, cafe)).data).toMatchObject(left)
  // The owner can't leave their own cafe, and the refusal doesn't change the count.
  expect(await owner(`${cafes}/leave_cafe`, cafe)).toMatchObject({ code: 1 })
  expect(await count()).toBe(before)
})

// Unlike the cafe above, this meeting has no review: joining gives `joined` at once, and the
// linked cafe 32 lists the newcomer without a call of its own.
test('a free meeting takes a newcomer at once, and its cafe has them too', async () => {
  const { as } = createCaller()
  const [owner, sora] = [await as('13800001234'), await as('sora')]
  const joined = await sora(`${hub}/join_meeting`, { group_id: 21 })
  expect(joined.data).toMatchObject({ join_status: 'joined' })
  const staff = async () =>
    column(await owner(`${cafes}/cafe_manage_meta`, { cafe_id: 32 }), 'member_list', 'member_id')
  expect(await staff()).toContain(106)
  // Removed on the side of the meeting, checked on the side of the cafe.
  await owner(`${hub}/remove_meeting_member`, { group_id: 21, member_id: 106 })
  expect(await staff()).not.toContain(106)
})

test('only the founder writes the notice, which greets whoever opens the cafe', async () => {
  const { as, guest } = createCaller()
  const notice = { cafe_id: 7, title: '약속', body: '쓰레기는 가지고 내려와요.' }
  const manager = await as('wangshifu')
  // This manager may review requests for the same cafe, but the notice is refused to them.
  expect(await manager(`${cafes}/save_cafe_notice`, notice)).toMatchObject({ code: 1 })
  await (
    await as('haneul')
  )(`${cafes}/save_cafe_notice`, notice)
  const { data } = await guest('community_hub/cafe_detail', { cafe_id: 7 })
  expect(data.cafe_info).toMatchObject({ join_notice_title: '약속' })
})

test('one rates once, and the average is what all gave', async () => {
  const { as, guest } = createCaller()
  const sora = await as('sora')
  const rate = (score: number) =>
    sora(`${hub}/rate_post`, { target_type: 'cafe', target_id: 36, score })
  // A score of 4.3 is refused and doesn't use up the one rating, as 4.5 is still taken afterwards.
  expect(await rate(4.3)).toMatchObject({ code: 1 })
  const { data } = await rate(4.5)
  const { cafe_info } = (await guest('community_hub/cafe_detail', { cafe_id: 36 })).data
  const { rating_average, rating_count } = data
  // The cafe page has to give the same average and count as the reply to the rating.
  expect(cafe_info).toMatchObject({ rating_average, rating_count })
  expect(data).toMatchObject({ viewer_score: 4.5 })
  // The first score stands: a second rating by the same member is refused.
  expect(await rate(1)).toMatchObject({ code: 1 })
})

// Each row names a detail call, its parameters, the record in the reply and one field of it that
// must not be empty.
test.each([
  ['neighborhood_hub/life_detail', { article_id: 12 }, 'article_info', 'article_title'],
  ['community_hub/article_detail', { article_id: 42 }, 'article_info', 'cafe_name'],
  ['neighborhood_hub/business_detail', { store_id: 53 }, 'business_info', 'working_time'],
  ['demand/demand_info', { video_id: 71 }, 'demand_info', 'movie_title'],
  ['news/news_info', { video_id: 72 }, 'news_info', 'news_name'],
])('%s tells about what stands in the feed, and refuses a stranger number', async (...row) => {
  const [action, asked, record, field] = row
  const { guest } = createCaller()
  const { data } = await guest(action, asked)
  expect((data[record] as Row)[field]).toBeTruthy()
  // The calls name their number differently, so the key is taken from the row and sent again with
  // 9999, which no entry has.
  const [name = ''] = Object.keys(asked)
  expect(await guest(action, { [name]: 9999 })).toMatchObject({ code: 1 })
})

test('both days of a meeting begin when its member said, whatever clock the service has', async () => {
  const { as, guest } = createCaller()
  const member = await as('sora')
  // Two in the afternoon where clocks are two and a half hours ahead.
  const start_time = new Date('2099-05-01T11:30').getTime() / 1000
  // `start_time` is the exact moment in seconds, while `schedule_time` is the clock as the member
  // reads it. The two disagree by two and a half hours on the clock of the service, which is what
  // the test is about.
  const { data } = await member(`${hub}/create_meeting`, {
    ...{ title: '爬山', body: '带水', start_time, schedule_time: '14:00' },
    schedule_dates: ['2099-05-01', '2099-05-03'],
  })
  const shown = await guest('neighborhood_hub/meeting_detail', { group_id: data.group_id })
  // The first day begins at the given moment and the third of May two days of 86,400 seconds
  // later. Reading 14:00 by the service's own clock would put both off by two and a half hours.
  expect(column(shown, 'schedules', 'date')).toEqual([start_time, start_time + 2 * 86_400])
})
