/*
 * Keeps the category tree of used goods as a flat array linked by parent ids and reads it level by
 * level. The root stands outside that array, so a lookup by id finds only what hangs below it. The
 * show functions turn entries into the fields clients read, while the rest answer questions about
 * a thing's category.
 */
import { both } from '../wire'

interface Category {
  id: number
  parent: number
  name: string
}

/** Everything hangs below this one. */
const root: Category = { id: 10, parent: 0, name: both('闲置', '중고') }

/**
 * Two levels at most: `isWithin` looks one parent up and `deep` is 1 or 2. A thing in 111 is found
 * under 111, 11 and 10.
 */
const categories: readonly Category[] = [
  { id: 11, parent: 10, name: both('家具', '가구') },
  { id: 12, parent: 10, name: both('家电', '가전') },
  { id: 13, parent: 10, name: both('手机电脑', '휴대폰·컴퓨터') },
  { id: 14, parent: 10, name: both('母婴玩具', '유아·장난감') },
  { id: 15, parent: 10, name: both('运动户外', '스포츠·레저') },
  { id: 16, parent: 10, name: both('服装', '의류') },
  { id: 17, parent: 10, name: both('图书乐器', '책·악기') },
  { id: 111, parent: 11, name: both('沙发桌椅', '소파·의자') },
  { id: 112, parent: 11, name: both('灯具', '조명') },
  { id: 121, parent: 12, name: both('厨房电器', '주방가전') },
  { id: 122, parent: 12, name: both('冰箱洗衣机', '냉장고·세탁기') },
  { id: 151, parent: 15, name: both('自行车', '자전거') },
  { id: 152, parent: 15, name: both('露营滑雪', '캠핑·스키') },
]

const childrenOf = (id: number) => categories.filter((category) => category.parent === id)

const show = (category: Category) => ({
  gc_id: category.id,
  gc_parent_id: category.parent,
  gc_name: category.name,
  have_child: Number(childrenOf(category.id).length > 0),
})

export const showRootCategory = () => show(root)

/** One level of the tree: the top without an id. */
export const showCategories = (parent: number) =>
  childrenOf(parent || root.id).map((category) => ({
    ...show(category),
    deep: category.parent === root.id ? 1 : 2,
  }))

/**
 * Undefined for the root and for the 0 of a thing without a category, so `categoryName` gives an
 * empty string for both.
 */
const category = (id: number) => categories.find((each) => each.id === id)

export const categoryName = (id: number) => category(id)?.name ?? ''

/** Whether a list of category `asked` holds things of category `id`. */
export const isWithin = (id: number, asked: number) =>
  asked === root.id || id === asked || category(id)?.parent === asked
