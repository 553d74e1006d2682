/*
 * Builds the home page's data from its reply: the root category, the list of categories and the
 * banners. Banners arrive under several list names and in several shapes, and `mapUsedHomeBanner`
 * brings them to one form. When none of the sent ones has a picture, the advertising blocks are
 * rewritten as banner entries and take the same path.
 */
import { pickLocaleHalf } from '../bilingual'
import { resolveSiteUrl } from '../media'
import {
  asArray,
  asRecord,
  fields,
  firstSet,
  firstText,
  isRecord,
  numberIn,
  textIn,
  toNumber,
  type LooseRecord,
} from '../values'

export interface UsedCategory {
  id: number
  parentId: number
  name: string
  hasChild: boolean
  raw: LooseRecord
}

/**
 * `hasChild` holds for a `have_child` of 1 and for no other number.
 */
export const mapUsedCategory = (row: unknown): UsedCategory => ({
  id: numberIn(row, 'gc_id'),
  parentId: numberIn(row, 'gc_parent_id'),
  name: pickLocaleHalf(textIn(row, 'gc_name', 'gc_name_raw')),
  hasChild: numberIn(row, 'have_child') === 1,
  raw: asRecord(row),
})

export interface UsedHomeBanner {
  id: number
  image: string
  title: string
  subtitle: string
  /** What a tap does, in lower case: "items", "keyword", "url" … */
  actionType: string
  /** The item's id, the keyword or the address. */
  actionData: string
  /**
   * For a banner made from an advertising block this is the entry that `advertised` built, not the
   * row that was sent.
   */
  raw: LooseRecord
}

export function mapUsedHomeBanner(entry: unknown, position: number): UsedHomeBanner {
  const banner = asRecord(entry)
  // `data` is either a record with the action inside or the action's plain value. In the second
  // case the banner serves as its own inner record: `type` "items" with `data` "42" gives the
  // action "items" on "42", just as the nested form does.
  const inner = isRecord(banner.data) ? banner.data : banner
  // An id of 0, "" or null becomes undefined, so that the position counted from 1 can stand in for
  // it.
  const id = firstSet(...fields(banner, 'id', 'banner_id', 'item_id')) || undefined
  return {
    id: toNumber(id, position + 1),
    image: resolveSiteUrl(
      firstText(
        ...fields(banner, 'image', 'image_url', 'img', 'pic'),
        ...fields(banner, 'adv_image', 'adv_pic', 'adv_pic_url'),
        ...fields(inner, 'image', 'image_url'),
      ),
    ),
    title: firstText(...fields(banner, 'title', 'name'), ...fields(inner, 'title', 'name')),
    subtitle: firstText(
      ...fields(banner, 'subtitle', 'desc', 'text'),
      ...fields(inner, 'subtitle', 'desc', 'text'),
    ),
    actionType: firstText(
      ...fields(banner, 'action_type', 'actionType'),
      inner.type,
      ...fields(banner, 'link_type', 'linkType'),
    ).toLowerCase(),
    actionData: firstText(
      ...fields(banner, 'action_data', 'actionData', 'url', 'link'),
      ...fields(inner, 'data', 'url', 'link'),
    ),
    raw: banner,
  }
}

/**
 * Banners without a picture go after the mapping, so the dropped ones still count for the
 * positions: a third entry without an id gets 3 even if the second is dropped.
 */
const mapBanners = (entries: unknown[]): UsedHomeBanner[] =>
  entries.map(mapUsedHomeBanner).filter(({ image }) => image)

/** The pictures of the home page's advertising blocks, in the form of banners. */
const advertised = (specialList: unknown): LooseRecord[] =>
  asArray(specialList).flatMap((special) => {
    const block = asRecord(special).adv_list
    if (!isRecord(block)) return []
    return asArray(block.item)
      .filter((item) => textIn(item, 'image'))
      .map((item) => ({
        image: textIn(item, 'image'),
        title: textIn(item, 'title') || textIn(block, 'title', 'name'),
        desc: textIn(item, 'desc', 'text') || textIn(block, 'desc', 'text'),
        data: { type: textIn(item, 'type'), data: textIn(item, 'data') },
      }))
  })

export interface UsedHome {
  rootCategory: UsedCategory | null
  categories: UsedCategory[]
  banners: UsedHomeBanner[]
  /** The same list as `banners`. */
  bannerList: UsedHomeBanner[]
  specialList: unknown[]
  raw: LooseRecord
}

/**
 * Any falsy value gives null instead of a category with blank fields.
 */
export const mapRootCategory = (value: unknown): UsedCategory | null =>
  value ? mapUsedCategory(value) : null

export function mapUsedHome(value: unknown, raw: LooseRecord): UsedHome {
  const data = asRecord(value)
  // The lists are joined, not chosen between, and nothing here removes a banner that stands in two
  // of them.
  const sent = fields(data, 'banner_list', 'banners', 'flea_banner_list').flatMap(asArray)
  const own = mapBanners(sent)
  // The test looks at the mapped banners, so a sent list whose entries all lack pictures falls
  // back too.
  const banners = own.length ? own : mapBanners(advertised(data.special_list))
  return {
    rootCategory: mapRootCategory(data.root_category),
    categories: asArray(data.category_list).map(mapUsedCategory),
    banners,
    bannerList: banners,
    specialList: asArray(data.special_list),
    raw,
  }
}
