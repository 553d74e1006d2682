import type { ApiReply } from '~/common/v1Api'
import { pickLocalizedText } from '~/data/bilingual'
import { resolveUploadUrl } from '~/data/media'
import {
  asRecord,
  numberIn,
  numberOrDefault,
  textIn,
  toValueList,
  type LooseRecord,
} from '~/data/values'
import { markGoodsFavorites } from '../favorites/states'
import { requestMallApi, requestMallRoot } from '../request'
import { pagingOf } from '../rows'
import { bannersOf, type MallBanner } from './banners'
import { mapMallGoodsCard, type MallGoodsCard } from './card'

export interface GoodsQuery {
  page?: number
  limit?: number
  gcId?: number | string
  brandId?: number | string
  keyword?: string
  sortKey?: string
  sortOrder?: string
}

const goodsParams = (query: GoodsQuery): LooseRecord => ({
  curpage: query.page || 1,
  limit: query.limit || 12,
  gc_id: query.gcId || '',
  b_id: query.brandId || '',
  keyword: query.keyword ?? '',
  key: query.sortKey ?? '',
  order: query.sortOrder ?? '',
})

export interface GoodsPage {
  products: MallGoodsCard[]
  hasmore: boolean
  pageTotal: number
}

export async function fetchGoodsList(
  query: GoodsQuery & { storeId?: number | string } = {},
): Promise<GoodsPage> {
  const params = { ...goodsParams(query), store_id: query.storeId || '' }
  const reply = await requestMallApi('items', 'items_list', params)
  const rows = toValueList(asRecord(reply.data).items_list).map(mapMallGoodsCard)
  return { products: await markGoodsFavorites(rows), ...pagingOf(reply) }
}

export interface MallBrand {
  id: number
  name: string
  /** Stands in for a missing picture. */
  text: string
  image: string
  raw: LooseRecord
}

function mapBrand(row: unknown): MallBrand {
  const name = pickLocalizedText(textIn(row, 'brand_name', 'name'))
  return {
    id: numberIn(row, 'brand_id', 'id'),
    name,
    text: name.slice(0, 6) || 'BRAND',
    image: resolveUploadUrl(textIn(row, 'brand_pic', 'image')),
    raw: asRecord(row),
  }
}

export async function fetchRecommendedBrands({ limit = 12, all = false } = {}): Promise<{
  brands: MallBrand[]
  raw: LooseRecord
}> {
  const params = { limit, all: all ? 1 : '' }
  const { data, raw } = await requestMallApi('brand', 'recommend_list', params)
  const brands = toValueList(asRecord(data).brand_list).map(mapBrand)
  return { brands: brands.filter(({ id, name }) => id && name), raw }
}

export interface GoodsCategory {
  id: number
  parentId: number
  depth: number
  name: string
  children: GoodsCategory[]
  raw: LooseRecord
}

const mapCategory = (row: unknown): GoodsCategory => ({
  id: numberIn(row, 'id', 'gc_id'),
  parentId: numberIn(row, 'parent_id', 'gc_parent_id'),
  depth: numberIn(row, 'depth'),
  name: pickLocalizedText(textIn(row, 'name', 'gc_name')),
  children: toValueList(asRecord(row).children).map(mapCategory),
  raw: asRecord(row),
})

export async function fetchGoodsCategoryTree(): Promise<{
  categories: GoodsCategory[]
  raw: LooseRecord
}> {
  const { data, raw } = await requestMallApi('items_class', 'tree')
  const categories = toValueList(asRecord(data).category_list).map(mapCategory)
  return { categories: categories.filter(({ id, name }) => id && name), raw }
}

export interface MallHomeCategory {
  id: number
  name: string
  image: string
  raw: LooseRecord
}

const mapHomeCategory = (row: unknown): MallHomeCategory => ({
  // The home sends the category's id as its address.
  id: numberIn(row, 'url', 'gc_id', 'id'),
  name: pickLocalizedText(textIn(row, 'name', 'gc_name')),
  image: resolveUploadUrl(textIn(row, 'image', 'cuIcon')),
  raw: asRecord(row),
})

export interface MallHomeData extends GoodsPage {
  banners: MallBanner[]
  categories: MallHomeCategory[]
  /** As sent. */
  specialList: unknown
  total: number
}

/** Some servers send the lists of the home in its data, some beside it. */
export function mapMallHome(reply: ApiReply): MallHomeData {
  const listOf = (name: string, besideName = name): unknown => {
    const beside = reply.raw[besideName]
    return typeof beside === 'object' && beside ? beside : asRecord(reply.data)[name]
  }
  const specialList = listOf('special_list')
  const products = toValueList(listOf('items_list', 'list')).map(mapMallGoodsCard)
  return {
    banners: bannersOf(listOf('banner_list'), specialList),
    categories: toValueList(listOf('category_list')).map(mapHomeCategory),
    products,
    specialList: specialList ?? [],
    total: numberOrDefault(reply.raw.total, products.length),
    ...pagingOf(reply),
  }
}

async function categoriesOfTree(): Promise<MallHomeCategory[]> {
  try {
    const { categories } = await fetchGoodsCategoryTree()
    return categories.map((category) => ({ ...category, image: '' }))
  } catch {
    return []
  }
}

/** The shop's home; where the backend serves none, one made of its categories and its goods. */
export async function fetchMallHome(query: GoodsQuery = {}): Promise<MallHomeData> {
  const params = { ra: 1, ...goodsParams(query) }
  const home = await requestMallRoot(params)
    .catch(() => requestMallApi('index', 'index', params))
    .then(mapMallHome, () => undefined)
  const goods = () => fetchGoodsList(query)

  if (!home) {
    const [categories, list] = await Promise.all([categoriesOfTree(), goods()])
    return { banners: [], categories, specialList: [], total: list.products.length, ...list }
  }
  const [categories, list] = await Promise.all([
    home.categories.length ? home.categories : categoriesOfTree(),
    home.products.length
      ? markGoodsFavorites(home.products).then((products) => ({ products }))
      : goods().catch(() => ({ products: [] })),
  ])
  return { ...home, categories, ...list, total: home.total || list.products.length }
}
