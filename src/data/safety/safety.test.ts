/*
 * Exercises blocking and reporting from end to end: tests write through blockAuthor and
 * reportContent, read the stored lists back, and ask filterBlockedContent which records remain
 * visible. What is stored belongs to the current login, so whether and when a test logs in decides
 * which list it sees. The matching cases use records whose numbers or names collide on purpose, to
 * pin down which fields may identify an author or a content. The last two checks need no stored
 * state: they cover how a record becomes a target and how banned words are found.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import { ensureApiKey } from '~/common/memberSession'
import { listen } from '~/platform/bus'
import { fetchUsedItems } from '../usedGoods/calls'
import type { UsedItem } from '../usedGoods/item'
import { blockAuthor, reportContent } from './actions'
import { findBannedWord } from './bannedWords'
import { readBlockedAuthors, readModerationReports } from './lists'
import { filterBlockedContent, isBlockedAuthor, isSameSafetyTarget } from './matching'
import { buildSafetyTarget } from './target'

let phone: TestPlatform
// Tests count on starting without blocks or reports; the one that expects exactly 200 blocks would
// break on leftovers.
beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * Finishes the sync as well as the login. The test of a block made between these two steps calls
 * them itself.
 */
async function login(username: string) {
  await phone.login(username)
  await ensureApiKey()
}

/** As the feeds lay a record out, and what they say of it when the member complains. */
const card = (item: UsedItem) => ({
  ...{ id: item.id, commonId: item.commonId, title: item.title, contentType: 'used' },
  ...{ authorId: item.memberId, authorName: item.storeName, raw: item.raw },
})
/**
 * An explicit contentId matters because buildSafetyTarget looks at commonId before id. A card with
 * id 120 and commonId 95 would otherwise get 95 as its content.
 */
const target = (of: { id: number; raw?: unknown }) => ({ ...of, contentId: of.id, raw: of.raw })

const ids = (list: { id: number }[]) => list.map(({ id }) => id)

describe('a block', () => {
  it("hides its author's cards of every kind, and no other", async () => {
    await login('xiaomei')
    const { list } = await fetchUsedItems({ limit: 50 })
    const cards = list.map(card)
    const seller = 103
    const first = cards.find(({ authorId }) => authorId === seller)
    // With nothing blocked the very same array comes back, not a copy, so toBe is meant here.
    expect(filterBlockedContent(cards)).toBe(cards)

    blockAuthor(first && target(first), 'spam')
    // The expectation is worked out from memberId alone, independently of the filter, and also
    // fixes that the remaining cards keep their order.
    const others = list.filter(({ memberId }) => memberId !== seller)
    expect(ids(filterBlockedContent(cards))).toEqual(ids(others))
    expect(cards.filter(isBlockedAuthor)).toHaveLength(list.length - others.length)
  })

  it('tells members without a name apart', () => {
    // Both posts carry the same general name, but their authors are 101 and 102. Matching by name
    // would hide the second along with the first.
    const posts = [1, 2].map((id) => ({ id, authorId: 100 + id, authorName: '会员' }))
    blockAuthor(posts[0])
    expect(ids(filterBlockedContent(posts))).toEqual([2])
  })

  it('goes by the name only where nothing else is known, and never by that of a cafe', () => {
    // This block has no id, so the name has to identify the author. It hides post 1, while post 4
    // stays because its 老王 stands in title and name rather than in authorName.
    blockAuthor({ authorName: '老王', contentType: 'used' })
    blockAuthor({ authorName: '会员', contentType: 'used' })
    blockAuthor({ cafe_name: '登山', contentType: 'community_article' })
    // An id of '0' stands for no author; if it counted, this block would hide post 5.
    blockAuthor({ authorId: '0', contentType: 'used' })
    const posts = [
      { id: 1, authorName: '老王' },
      { id: 2, authorName: '会员' },
      { id: 3, authorName: '登山', raw: { cafe_name: '登山' } },
      { id: 4, title: '老王', name: '老王' },
      { id: 5, authorId: '0' },
    ]
    expect(ids(filterBlockedContent(posts))).toEqual([2, 3, 4, 5])
  })

  it("made from a notice leaves the viewer's other notices and own entries", async () => {
    await login('xiaomei')
    // Each notice names the viewer in toUid. If a block took in every id of the notice, blocking
    // the sender of the first would hide the second as well, through u-xiaomei.
    const notice = (id: number, fromUid: string) => ({ id, fromUid, toUid: 'u-xiaomei' })
    const notices = [notice(1, 'u-haneul'), notice(2, 'u-wang')]
    blockAuthor(notices[0])
    expect(ids(filterBlockedContent(notices))).toEqual([2])

    // The blocked member appears here as the friend, not as the author, so the entry must stay
    // visible.
    const own = { id: 3, memberId: 101, friendUid: 'u-haneul' }
    expect(filterBlockedContent([own])).toEqual([own])
    expect(isBlockedAuthor(own)).toBe(false)
  })

  it('stands once for each author, the newest first, in the list of one member', async () => {
    // One author more than the list holds. Blocking 5 again then moves it to the front instead of
    // adding a second entry, so 5 leads, 201 follows and the length stays 200.
    for (let id = 1; id <= 201; id++) blockAuthor({ authorId: id })
    blockAuthor({ authorId: 5 }, ' again ')
    const blocks = readBlockedAuthors()
    expect(blocks).toHaveLength(200)
    expect(blocks.slice(0, 2)).toMatchObject([
      { authorId: '5', reason: 'again' },
      { authorId: '201' },
    ])
    expect(phone.stored.keys()).toContain('UGC_BLOCKED_AUTHORS')

    // The blocks above were made without a login, and they do not pass to the member who logs in
    // afterwards.
    await login('haneul')
    expect(readBlockedAuthors()).toEqual([])
  })

  it('stays when the login is synced, and shows no number', async () => {
    await phone.login('xiaomei')
    // Blocks between the login and the sync, to show that the sync keeps the entry. The name is a
    // phone number, so the list shows its first three and last three digits with five stars
    // between.
    blockAuthor({ authorId: 104, authorName: '13900005678' })
    await ensureApiKey()
    expect(readBlockedAuthors()).toMatchObject([{ authorId: '104', authorName: '139*****678' }])
    blockAuthor({ authorId: 105 })
    expect(readBlockedAuthors().map(({ authorId }) => authorId)).toEqual(['105', '104'])
  })

  it('hides a member, and nobody whose number is that of a shop', () => {
    // A member is named in raw, so authorIdsOf gives 103 and u-zhao and leaves out shop 203. Post
    // 3 is by member 203 and post 4 comes from shop 103, so both stay.
    blockAuthor({ storeId: 203, raw: { member_id: 103, uni_uid: 'u-zhao' } })
    const posts = [
      { id: 1, memberId: 103 },
      { id: 2, uniUid: 'u-zhao' },
      { id: 3, memberId: 203 },
      { id: 4, memberId: 110, storeId: 103 },
    ]
    expect(ids(filterBlockedContent(posts))).toEqual([3, 4])
  })

  it('by a chat id is released, though the backend only knows its content', () => {
    const chats = ['u-wang', 'u-haneul'].map((fromUid, index) =>
      blockAuthor({ fromUid, contentType: 'chat', contentId: index + 1 }),
    )
    // Without an author id or name, the content is all that can link this record to a block: chat
    // 1 fits the first block and not the second.
    const known = { authorId: 0, authorName: '', contentType: 'chat', contentId: 1 }
    expect(chats.map((block) => isSameSafetyTarget(block, known))).toEqual([true, false])
  })

  it('is released alone', () => {
    // The shared name must not join the two blocks, or releasing author 8 would release author 7
    // too.
    const blocks = [7, 8].map((id) => blockAuthor({ authorId: id, authorName: '会员' }))
    expect(blocks.map((block) => isSameSafetyTarget(block, { authorId: 8 }))).toEqual([false, true])
  })
})

describe('a report', () => {
  // In each case the rest reuses numbers of the reported record in another role or channel. Post 8
  // also shares author 9 and cafe 3 with the reported post, which shows that a report hides one
  // content and not its author.
  it.each([
    {
      what: 'the post, not its cafe, nor the cafe of the same number',
      reported: { id: 7, cafeId: 3, identity: 'community_article', authorId: 9 },
      rest: [
        { id: 8, cafeId: 3, identity: 'community_article', authorId: 9 },
        { id: 7, cafeId: 7, identity: 'community_cafe' },
        { id: 3, cafeId: 3, identity: 'community_cafe' },
      ],
    },
    {
      what: 'the item, not one whose number is its common id',
      reported: { id: 120, commonId: 95, contentType: 'used' },
      rest: [
        { id: 95, commonId: 40095, contentType: 'usedCar' },
        { id: 300, commonId: 120, contentType: 'used' },
        { id: 120, contentType: 'mall' },
      ],
    },
  ])('hides $what', async ({ reported, rest }) => {
    await reportContent(target(reported))
    expect(filterBlockedContent([reported, ...rest])).toEqual(rest)
  })

  it('is restored alone', async () => {
    for (const id of [1, 2]) await reportContent({ contentId: id, authorId: 9 })
    // The newest report comes first, so the one on content 2 leads. Both name author 9, so
    // comparing authors would restore them together.
    const [second, first] = readModerationReports()
    expect(isSameSafetyTarget(second, second?.target)).toBe(true)
    expect(isSameSafetyTarget(first, second?.target)).toBe(false)
  })

  it('says whether the moderators have it, and hides the content before they answer', async () => {
    const hidden: boolean[] = []
    const post = { id: 4, contentId: 4, contentType: 'local_life', authorId: 102 }
    // Notes at the moment of the event whether the post is already gone, so a listener that
    // redraws at once can rely on the filter.
    listen('ugc-content-reported', () => hidden.push(!filterBlockedContent([post]).length))
    // Without a login the report isn't sent, yet it still hides the post.
    expect(await reportContent(post, '骚扰辱骂')).toMatchObject({ type: 'report', sent: false })

    await login('xiaomei')
    // Drops the calls recorded so far, so that the login's own requests don't count below.
    phone.service.calls.length = 0
    expect(await reportContent(post, '骚扰辱骂', { type: 'local_life_report' })).toMatchObject({
      sent: true,
    })
    await reportContent(post, '', { type: 'local_life_Block' })
    // The refused request must not reject: the caller gets sent: false and the post stays hidden.
    phone.service.next({ action: 'member_inform/inform_add', error: '失败' })
    expect(await reportContent(post)).toMatchObject({ sent: false })

    // Three reports since the login make four calls, one of them a block_add.
    expect(phone.service.calls.map(({ action }) => action)).toEqual([
      ...['member_inform/inform_add', 'member_inform/inform_add'],
      ...['member_ugc_block/block_add', 'member_inform/inform_add'],
    ])
    // One entry for each of the four reports, the unsent and the refused one included.
    expect(hidden).toEqual([true, true, true, true])
  })
})

it('knows a record by all that it says of its author and content', () => {
  // The author is found two levels down, in raw.seller. The content gets two keys, one for its
  // exact type and one for its channel, since usedCar falls under used.
  expect(
    buildSafetyTarget({ id: 12, contentType: 'usedCar', raw: { seller: { member_id: '57' } } }),
  ).toEqual({
    ...{ authorId: '57', authorName: '', authorKey: 'id:57' },
    ...{ contentId: '12', contentType: 'usedCar', contentKey: 'content:usedCar:12' },
    ...{ contentTitle: '', contentText: '', route: '' },
    matchKeys: ['id:57', 'content:usedCar:12', 'content:used:12'],
  })
  // With no author, name or content to go by, the key ends in a fixed word instead of being empty.
  expect(buildSafetyTarget(null).authorKey).toBe('ugc:name:unknown')
})

// A word counts even inside a longer one, as sex does in Unisex. A list of texts is accepted too,
// and no match gives an empty text.
it.each([
  ['Unisex 外套', 'sex'],
  [['', '色情图片'], '色情'],
  [[], ''],
])('finds the banned word in %o', (text, word) => {
  expect(findBannedWord(text)).toBe(word)
})
