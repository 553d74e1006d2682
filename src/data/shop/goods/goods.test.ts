/*
 * Covers the goods modules directly: reviews, consults, the item detail, the lookup of an option
 * combination and the cleaning of descriptions. The first three mix requests answered by the test
 * platform with raw rows given to the mappers; the last two are plain calls on fixed input. Each
 * test starts with a new platform, and those that need a member log in themselves.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../../tests/support/platform'
import { fetchViewedGoods } from '../account/viewed'
import { goodsBodyText, sanitizeGoodsBodyHtml } from './body'
import {
  addGoodsConsult,
  deleteGoodsConsult,
  editGoodsConsult,
  fetchGoodsConsults,
  mapGoodsConsult,
} from './consults'
import { fetchGoodsDetail, mapGoodsDetail } from './detail'
import { resolveSkuItemsId } from './options'
import { buildReviewStats, fetchGoodsReviews, mapGoodsReview } from './reviews'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

describe('reviews', () => {
  it('come with their pictures and counts', async () => {
    const { reviews, count, stats } = await fetchGoodsReviews(1002)
    expect(reviews[0]).toMatchObject({ user: '王师傅', score: 5, media: [{ file_type: 'image' }] })
    // The path must come out as a full address, whatever the host, so only its start and its end
    // are matched.
    expect(reviews[0]?.images).toEqual([expect.stringMatching(/^http.*living-room-2_1280\.jpg$/)])
    expect([count, stats]).toEqual([3, { all: 3, good: 2, normal: 1, bad: 0 }])
    expect(await fetchGoodsReviews(1002, ' Bad ')).toMatchObject({ reviews: [], count: 0 })
  })

  it('are counted by score where the backend sends no counts', () => {
    const reviews = [5, 4, 3, 2, 1, 0].map((score) => mapGoodsReview({ geval_scores: score }))
    expect(buildReviewStats(null, { bad: 7 }, reviews)).toEqual({
      all: 6,
      good: 2,
      normal: 3,
      bad: 7,
    })
  })

  it('have honest defaults, and no open phone numbers', () => {
    expect(mapGoodsReview(null)).toMatchObject({
      id: '0-0',
      user: '匿名用户',
      score: 0,
      images: [],
    })
    const row = { geval_frommembername: '13800001234', geval_image_360: ['/a.jpg', '', '/b.mp4?1'] }
    const { user, media } = mapGoodsReview(row)
    expect(user).toBe('138*****234')
    expect(media.map(({ file_type }) => file_type)).toEqual(['image', 'video'])
  })
})

describe('consults', () => {
  it('are written, changed and removed by their own writer', async () => {
    const itemsId = 1002
    // Read before the login and compared by difference, so the test doesn't depend on how many
    // consults the item starts with.
    const before = await fetchGoodsConsults(itemsId)
    await phone.login('sora')
    await addGoodsConsult({ itemsId, content: '还在吗？' })
    const { list, count } = await fetchGoodsConsults(itemsId)
    expect(count).toBe(before.count + 1)
    expect(list[0]).toMatchObject({ user: '소라', content: '还在吗？', canEdit: true })
    // The next row belongs to someone else: being logged in must not be enough to edit it.
    expect(list[1]).toMatchObject({ canEdit: false, viewerIsOwner: false })

    const ids = { itemsId, consultId: list[0]?.id ?? 0 }
    const { consult } = await editGoodsConsult({ ...ids, content: '可以今天取吗？' })
    expect(consult).toMatchObject({ id: ids.consultId, content: '可以今天取吗？' })
    const { consultId } = ids
    expect(await deleteGoodsConsult(ids)).toMatchObject({ consultId, count: before.count })
  })

  it('take the first flag that was set, and the day on this phone', () => {
    const asked = new Date(2026, 2, 9, 0, 30)
    expect(
      mapGoodsConsult({ can_edit: '0', is_owner: 1, consult_addtime: asked.getTime() / 1000 }),
    ).toMatchObject({ canEdit: false, canDelete: true, viewerIsOwner: true, date: '2026-03-09' })
    expect(mapGoodsConsult(null)).toMatchObject({ id: 0, user: '匿名用户', date: '' })
  })
})

describe('the detail', () => {
  it('has its options, stock and seller', async () => {
    const goods = await fetchGoodsDetail(5005)
    expect(goods.optionGroups).toMatchObject([
      { name: '颜色', values: [{ id: '9', selected: true }, { id: '11' }] },
      { name: '尺码' },
    ])
    expect(goods.optionGroups[0]?.values[1]?.image).toMatch(/t-shirt-2/)
    expect(goods.seller).toMatchObject({ id: 301, memberId: 105, uniUid: 'u-wang' })
    // The colour stays at the preselected 9 and only the second group changes, which makes the
    // sign "12|9" and item 5101. The pair 11 and 12 below isn't sold, so the fallback 0 comes
    // back.
    const chosen = { ...goods.selectedOptionMap, 2: '12' }
    expect(resolveSkuItemsId(goods.specMap, chosen, 0)).toBe(5101)
    expect(resolveSkuItemsId(goods.specMap, { 1: '11', 2: '12' }, 0)).toBe(0)
  })

  it('stands among what the member has looked at', async () => {
    await phone.login('sora')
    // Empty at first, which shows that it is the detail request after the login that puts the item
    // on the list.
    expect(await fetchViewedGoods()).toMatchObject({ list: [] })
    await fetchGoodsDetail(5005)
    expect(await fetchViewedGoods()).toMatchObject({ list: [{ id: 5005 }] })
  })

  it('has honest defaults', () => {
    expect(mapGoodsDetail(null, '7')).toMatchObject({
      id: 7,
      title: '',
      price: 0,
      images: [],
      selectedItemsId: 7,
      serviceTags: ['实物商品', '仅支持立即购买'],
      seller: { id: 0, score: 5 },
    })
    const info = { items_price: '1,280.00', promotion_price: '0.00', items_image_url: '/a.jpg' }
    const store = {
      store_credit: { store_desccredit: { credit: '4.8' } },
      member_name: '13800001234',
    }
    expect(mapGoodsDetail({ items_info: info, store_info: store }, 7)).toMatchObject({
      price: 1280,
      oldPrice: 1280,
      images: ['http://kelmo.test/a.jpg'],
      seller: { score: 4.8, tagline: '138*****234' },
    })
  })
})

// The first row matches directly once the ids are sorted as texts, 10 before 9. The second matches
// only after both signs are normalised. In the third 10|8 is another combination, so the fallback
// is used. The blank choice in the last leaves no sign, and the fallback is returned before any
// lookup.
it.each([
  [{ a: '10', b: 9 }, { '10|9': '31' }, 31],
  [{ a: '10', b: '9' }, { '9_9|10_10': 32 }, 32],
  [{ a: '10', b: '9' }, { '10|8': 33 }, 7],
  [{ a: ' ' }, { '': 34 }, 7],
])('finds the item with the options %o among %o', (chosen, sold, itemsId) => {
  expect(resolveSkuItemsId(sold, chosen, '7')).toBe(itemsId)
})

describe('the description', () => {
  // Padded to 230 characters, beyond the 220 up to which a block with a label in its middle counts
  // as an option line. It contains "尺寸：" but doesn't begin with it, so it has to stay.
  const long = '三种尺寸：大、中、小。'.padEnd(230, '棉')
  // Each piece tries one rule. The heading with a space stays and the one without goes. The style
  // that breaks before "color:" must not be read as an option line. The SIZE row goes for its
  // text, while font-size inside a tag must not cost the fabric row its place.
  const body = `
    <div><img src="/1.jpg"><h3>商品 详情</h3><strong>商品详情</strong>
    <p>颜色：&lt;b&gt;米白&lt;/b&gt;</p><p>手感柔软。</p><p>适用：长辈。</p>
    <p>好看的${long}</p>
    <p><span style="font-size:14px;
      color:#333">领口洗不松。</span></p>
    <table><tr><td>SIZE</td><td>L</td></tr>
    <tr><td style="font-size:14px">面料</td><td>棉</td></tr></table>
    第一行<br>款式：圆领<br>第二行
    <img src="/2.jpg"></div>`

  it('leaves out what the page shows itself', () => {
    // "款式" is not a built-in label; its line goes only because the option name, split at the bar,
    // is passed in.
    const text = goodsBodyText(body, ['款式|스타일'])
    expect(text.replace(long, '…').split('\n')).toEqual([
      '商品 详情',
      '手感柔软。',
      '适用：长辈。',
      '好看的…',
      '领口洗不松。',
      '面料 棉',
      '第一行',
      '第二行',
    ])
    // Only the first picture is removed, since the page shows that one already; the second has to
    // survive.
    expect(sanitizeGoodsBodyHtml(body, []).match(/<img[^>]*>/g)).toEqual(['<img src="/2.jpg">'])
  })

  // Long runs of unclosed or unmatched tags make careless patterns backtrack for very long. The
  // limit of one second covers all five runs together.
  it('is read in no time, however broken', () => {
    const start = performance.now()
    const tags = ['<tr', '<tr>', '<p', '<img', '<style>']
    for (const tag of tags) goodsBodyText(tag.repeat(50_000), [])
    expect(performance.now() - start).toBeLessThan(1000)
  })

  it('keeps the look of the seller, but no colours, links and handlers', () => {
    const html = `<style>p{}</style><p style="color:#fff; margin:0" onclick='x()'>a</p>
      <p style="background:#000">b</p><a class="c" href="javascript:x()">d</a><article><A Set></article>`
    // Declarations are split at ";", so the space before margin remains. A style with nothing left
    // disappears as a whole, as on the second paragraph. `<article>` merely begins with an "a" and
    // must not be renamed like a link.
    expect(sanitizeGoodsBodyHtml(html, []).replace(/\n\s*/g, '')).toBe(
      '<p style=" margin:0">a</p><p>b</p><span class="c" href="#">d</span><article><A Set></article>',
    )
  })
})
