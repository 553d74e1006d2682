/*
 * Holds the fixed classes and categories of the community pages and names them in the language of
 * the call. Each pair of names is Chinese first, then Korean, the order in which they are handed
 * to `inLang`. Lists go out in the order in which the maps are written.
 */
import { inLang, type Call, type Names } from '../wire'

const lifeClasses = new Map<number, Names>([
  [11, ['邻里闲聊', '동네 이야기']],
  [12, ['美食探店', '맛집']],
  [13, ['求助', '도와주세요']],
  [14, ['失物招领', '분실물']],
  [15, ['宠物', '반려동물']],
])

/**
 * Kept apart by kind because codes repeat: `food` has other names for a meeting than for a
 * business.
 */
const categories = {
  meeting: new Map<string, Names>([
    ['general', ['日常聚会', '일상모임']],
    ['sports', ['运动健身', '운동/헬스']],
    ['food', ['美食探店', '맛집/카페']],
    ['study', ['学习交流', '스터디/교류']],
    ['family', ['亲子家庭', '가족/육아']],
    ['outdoor', ['户外出行', '야외/여행']],
  ]),
  business: new Map<string, Names>([
    ['cleaning', ['保洁清洗', '청소/보수']],
    ['company', ['企业服务', '기업서비스']],
    ['food', ['餐饮美食', '음식/카페']],
    ['education', ['教育培训', '교육/레슨']],
    ['repair', ['维修安装', '수리/설치']],
    ['beauty', ['美容护理', '뷰티/케어']],
    ['life', ['生活服务', '생활서비스']],
  ]),
}

type Categorised = keyof typeof categories

/**
 * An id or code that isn't in the maps gives an empty name instead of an error.
 */
const name = (call: Call, names: Names | undefined) => (names ? inLang(call, ...names) : '')

export const className = (call: Call, id: number) => name(call, lifeClasses.get(id))

export const categoryName = (call: Call, kind: Categorised, code: string) =>
  name(call, categories[kind].get(code))

export const showClasses = (call: Call) =>
  [...lifeClasses].map(([id, names]) => ({ class_id: id, class_name: name(call, names) }))

/** With the number of entries in each. */
export const showCategories = (
  call: Call,
  kind: Categorised,
  entries: readonly { category: string }[],
) =>
  [...categories[kind]].map(([code, names]) => ({
    code,
    name: name(call, names),
    count: entries.filter(({ category }) => category === code).length,
  }))
