/*
 * Holds the fixed tree of categories as a flat table in which each entry names its parent. Two
 * walks read it: categoryPath climbs from a category to its root, for search and filters, and
 * branches goes down from the roots to build the nested tree for the client.
 */
import { pictureUrl } from '../files'
import { both, open, type Actions, type Call } from '../wire'

interface Category {
  id: number
  /**
   * 0 for a root. No category may have the id 0, because that is where the climb in categoryPath
   * ends.
   */
  parent: number
  name: string
  /** Only the roots stand on the shop's first page. */
  picture?: string
}

/**
 * Parents must not form a circle, or categoryPath would call itself without end.
 */
const categories: readonly Category[] = [
  { id: 1, parent: 0, name: both('居家', '생활'), picture: 'kettle-1' },
  { id: 11, parent: 1, name: both('厨房', '주방') },
  { id: 111, parent: 11, name: both('茶具', '다기') },
  { id: 12, parent: 1, name: both('毛巾', '수건') },
  { id: 13, parent: 1, name: both('洗护', '세정용품') },
  { id: 14, parent: 1, name: both('数码', '디지털') },
  { id: 15, parent: 1, name: both('玩具', '장난감') },
  { id: 2, parent: 0, name: both('服饰', '패션'), picture: 't-shirt-1' },
  { id: 21, parent: 2, name: both('上衣', '상의') },
  { id: 22, parent: 2, name: both('鞋子', '신발') },
  { id: 23, parent: 2, name: both('箱包', '가방') },
  { id: 3, parent: 0, name: both('食品', '식품'), picture: 'snack-box-1' },
  { id: 31, parent: 3, name: both('零食', '간식') },
  { id: 32, parent: 3, name: both('粮食', '쌀') },
  { id: 33, parent: 3, name: both('特产', '특산물') },
]

/** From the root down to the category itself. */
export function categoryPath(id: number): readonly Category[] {
  // For 111 it finds the parents 11 and 1 and gives 1, 11, 111. An unknown id gives an empty path.
  const category = categories.find((each) => each.id === id)
  return category ? [...categoryPath(category.parent), category] : []
}

export const showRoots = (call: Call) =>
  categories
    .filter(({ parent }) => parent === 0)
    .map(({ id, name, picture = '' }) => ({ url: id, name, image: pictureUrl(call, picture) }))

interface Branch {
  gc_id: number
  gc_parent_id: number
  gc_name: string
  /**
   * 1 for the roots and one more with each level, so 111 has depth 3.
   */
  depth: number
  children: Branch[]
}

/**
 * Calls itself for each category found; one without children gets an empty list, which ends the
 * descent.
 */
const branches = (parent: number, depth: number): Branch[] =>
  categories
    .filter((category) => category.parent === parent)
    .map(({ id, name }) => ({
      gc_id: id,
      gc_parent_id: parent,
      gc_name: name,
      depth,
      children: branches(id, depth + 1),
    }))

export const categoryActions: Actions = {
  'items_class/tree': open(() => ({ data: { category_list: branches(0, 1) } })),
}
