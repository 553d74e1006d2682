/*
 * Holds sample clothes, shoes and a backpack as plain data, with texts in Chinese and Korean. An
 * article with a choice to make lists its options and then its variants, each variant naming one
 * value id from each option. The variants carry the stock there, while an article without options
 * has its stock on itself. The T-shirt also carries pasted markup, to show how a page copes with
 * it.
 */
import type { Option, Sample } from '../goods'

// What sellers paste in from elsewhere: options that the page shows itself, and code that must not run.
const pastedMarkup = `
<h3>商品详情</h3>
<p>颜色：白色、蓝色</p>
<table>
  <tr><td>尺码</td><td>M、L</td></tr>
  <tr><td>面料</td><td>精梳棉 180 克</td></tr>
</table>
<p style="color:#fff;background:#fff;font-weight:bold" onclick="window.sellerCodeRan=1">反面洗，颜色更耐久。</p>
<img src=missing.jpg onerror=window.sellerCodeRan=1>
<svg onload=window.sellerCodeRan=1></svg>
<iframe srcdoc="<img src=x onerror=parent.sellerCodeRan=1>"></iframe>
<a href="javascript:window.sellerCodeRan=1">尺码对照</a>
<script>window.sellerCodeRan=1</script>`

/**
 * Numbers the values in a row from first: sizes(61, 'M', 'L', 'XL') gives 61 for M, 62 for L and
 * 63 for XL. The caller has to keep that run clear of the article's other value ids, because a
 * variant refers to a value by its id alone. The option id is fixed at 2, so an article can use
 * this once, beside an option with another id.
 */
const sizes = (first: number, ...names: string[]): Option => ({
  id: 2,
  name: ['尺码', '사이즈'],
  values: names.map((name, i) => ({ id: first + i, name: [name, name] })),
})

/**
 * In each article with options the first variant repeats the article's id, as 5005, 5008 and 5012
 * do; sample reviews are keyed by that same id. A combination that can't be bought is simply
 * absent from variants: the T-shirt has two colours and two sizes but three variants, as nothing
 * pairs 11 with 12. Adding a value to an option therefore sells nothing until a variant names it.
 */
export const sampleWear: readonly Sample[] = [
  {
    id: 5005,
    storeId: 301,
    categoryId: 21,
    brandId: 3,
    name: ['远山短袖 T 恤', '먼산 반팔 티셔츠'],
    jingle: ['本地画室的图案，男女都能穿', '동네 화실의 그림, 남녀 공용'],
    price: 59,
    sold: 187,
    pictures: ['t-shirt-1', 't-shirt-2', 't-shirt-3'],
    body: '图案是长白山的雪线。\n领口洗不松。',
    markup: pastedMarkup,
    options: [
      {
        id: 1,
        name: ['颜色', '색상'],
        values: [
          { id: 9, name: ['白色', '흰색'], picture: 't-shirt-1' },
          { id: 11, name: ['蓝色', '파란색'], picture: 't-shirt-2' },
        ],
      },
      {
        id: 2,
        name: ['尺码', '사이즈'],
        values: [
          { id: 10, name: ['M', 'M'] },
          { id: 12, name: ['L', 'L'] },
        ],
      },
    ],
    // There is no blue one in L.
    variants: [
      { id: 5005, stock: 14, values: [9, 10] },
      { id: 5101, stock: 6, values: [9, 12] },
      { id: 5102, stock: 3, values: [11, 10], price: 65 },
    ],
    daysOld: 9,
  },
  {
    id: 5008,
    storeId: 202,
    categoryId: 22,
    brandId: 4,
    name: ['轻便运动鞋', '가벼운 운동화'],
    jingle: ['走一天也不累', '하루 종일 걸어도 편해요'],
    price: 199,
    marketPrice: 239,
    options: [sizes(30, '37', '38', '39', '40', '41', '42')],
    variants: [
      { id: 5008, stock: 4, values: [30] },
      { id: 5111, stock: 6, values: [31] },
      { id: 5112, stock: 5, values: [32] },
      { id: 5113, stock: 5, values: [33] },
      { id: 5114, stock: 2, values: [34] },
      { id: 5115, stock: 1, values: [35] },
    ],
    sold: 71,
    pictures: ['shoes-1', 'shoes-3'],
    body: '발볼이 넓으면 한 치수 크게 주문하세요.\n신어 보고 안 맞으면 일주일 안에 바꿔 드려요.',
    daysOld: 15,
  },
  {
    id: 5010,
    storeId: 301,
    categoryId: 23,
    name: ['双肩包 22 升', '백팩 22리터'],
    jingle: ['上学爬山都能背', '학교에도 산에도'],
    price: 139,
    freight: 8,
    stock: 17,
    sold: 109,
    pictures: ['backpack-1', 'backpack-3', 'backpack-2'],
    body: '放得下十五寸电脑。\n底下有一个防雨罩，拉出来就能用。',
    daysOld: 17,
  },
  {
    id: 5012,
    storeId: 202,
    categoryId: 21,
    brandId: 3,
    name: ['加厚羽绒服', '두툼한 패딩'],
    jingle: ['零下二十度也不怕', '영하 20도에도 끄떡없어요'],
    price: 459,
    marketPrice: 599,
    options: [
      {
        id: 1,
        name: ['颜色', '색상'],
        values: [
          { id: 51, name: ['军绿', '카키'], picture: 'winter-coat-1' },
          { id: 52, name: ['砖红', '벽돌색'], picture: 'winter-coat-3' },
        ],
      },
      sizes(61, 'M', 'L', 'XL'),
    ],
    // The red ones in XL are gone for good.
    variants: [
      { id: 5012, stock: 2, values: [51, 61] },
      { id: 5121, stock: 3, values: [51, 62] },
      { id: 5122, stock: 1, values: [51, 63] },
      { id: 5123, stock: 2, values: [52, 61], price: 479 },
      { id: 5124, stock: 1, values: [52, 62], price: 479 },
    ],
    sold: 44,
    pictures: ['winter-coat-1', 'winter-coat-2', 'winter-coat-3'],
    body: '모자의 털은 떼어서 빨 수 있어요.\n작년 겨울 재고라 값을 내렸습니다.',
    daysOld: 20,
  },
  {
    id: 5023,
    storeId: 301,
    categoryId: 22,
    brandId: 4,
    name: ['红色跑步鞋', '빨간 러닝화'],
    jingle: ['江边夜跑看得见', '강변 밤 달리기에 잘 보여요'],
    price: 169,
    stock: 11,
    sold: 36,
    pictures: ['shoes-2'],
    body: '鞋底软，塑胶道和水泥路都合适。',
    daysOld: 40,
  },
]
