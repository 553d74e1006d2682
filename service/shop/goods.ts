import { days } from '../days'
import { both, type Names } from '../wire'
import { stateOf, type World } from '../world'
import { sampleFood } from './samples/food'
import { sampleHousehold } from './samples/household'
import { sampleWear } from './samples/wear'
import { stores, type Store } from './stores'

export interface OptionValue {
  id: number
  name: Names
  picture?: string
}

/** Something to choose: a colour, a size. */
export interface Option {
  id: number
  name: Names
  values: readonly OptionValue[]
}

/** What can be bought, under an items_id of its own. */
export interface Variant {
  id: number
  stock: number
  /** One value of each option. */
  values: readonly number[]
  /** Where it differs from the article's. */
  price?: number
}

export interface Article {
  /** Shared by its variants. */
  commonId: number
  name: string
  jingle: string
  store: Store
  categoryId: number
  brandId?: number
  price: number
  marketPrice?: number
  freight: number
  sold: number
  /** Names of pictures, the cover first. */
  pictures: readonly string[]
  /** One paragraph a line. */
  body: string
  /** HTML as its seller pasted it, after the paragraphs. */
  markup?: string
  offer?: 'mobile' | 'group' | 'limited'
  gift?: string
  options: readonly Option[]
  variants: readonly Variant[]
  state: 'online' | 'offline' | 'locked' | 'waiting'
  addedAt: number
}

export interface Goods {
  article: Article
  variant: Variant
}

export interface Sample extends Pick<
  Article,
  | 'categoryId'
  | 'brandId'
  | 'price'
  | 'marketPrice'
  | 'pictures'
  | 'body'
  | 'markup'
  | 'offer'
  | 'sold'
> {
  id: number
  name: Names
  jingle: Names
  storeId: number
  freight?: number
  gift?: Names
  /** Of an article that comes in one form only. */
  stock?: number
  options?: readonly Option[]
  variants?: readonly Variant[]
  state?: Article['state']
  /** How long ago it was added. */
  daysOld: number
}

const asArticle = (startedAt: number) => (sample: Sample) => {
  const { id, name, jingle, storeId, gift, stock = 0, daysOld, ...others } = sample
  const variants = sample.variants ?? [{ id, stock, values: [] }]
  const store = stores.find((each) => each.id === storeId)
  if (!store) throw new Error(`No store ${storeId}`)
  const article: Article = {
    freight: 0,
    options: [],
    state: 'online',
    ...others,
    // Their stock changes, and the sample serves more than one world.
    variants: variants.map((variant) => ({ ...variant })),
    commonId: id + 40_000,
    name: both(...name),
    jingle: both(...jingle),
    gift: gift && both(...gift),
    store,
    addedAt: startedAt - daysOld * days,
  }
  return article
}

export const shop = stateOf(({ startedAt }) => ({
  articles: [...sampleHousehold, ...sampleWear, ...sampleFood].map(asArticle(startedAt)),
}))

export const variantsOf = (article: Article): Goods[] =>
  article.variants.map((variant) => ({ article, variant }))

export const findGoods = (world: World, id: number): Goods | undefined =>
  shop(world)
    .articles.flatMap(variantsOf)
    .find(({ variant }) => variant.id === id)

export const priceOf = ({ article, variant }: Goods) => variant.price ?? article.price

/** The chosen values as the order and the cart name them, in both languages. */
export function specOf({ article, variant }: Goods): Names {
  const chosen = article.options.flatMap(({ name, values }) =>
    values.filter(({ id }) => variant.values.includes(id)).map((value) => ({ name, value })),
  )
  const text = (lang: 0 | 1) =>
    chosen.map(({ name, value }) => `${name[lang]}：${value.name[lang]}`).join('，')
  return [text(0), text(1)]
}

export const coverOf = ({ article, variant }: Goods): string => {
  const pictured = article.options
    .flatMap(({ values }) => values)
    .find(({ id, picture }) => picture && variant.values.includes(id))
  return pictured?.picture ?? article.pictures[0] ?? ''
}
