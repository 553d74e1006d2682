import { resolveUploadUrl } from '~/data/media'
import {
  asRecord,
  fields,
  firstPresent,
  isRecord,
  textIn,
  toValueList,
  type LooseRecord,
} from '~/data/values'

/** What a banner opens. */
export type BannerAction = 'items' | 'special' | 'keyword' | 'url'

export interface MallBanner {
  id: string
  image: string
  title: string
  subtitle: string
  /** For the page, which numbers what it shows. */
  count: string
  actionType: BannerAction | ''
  /** The id, word or address to open. */
  actionData: string
  raw: LooseRecord
}

const PICTURES = [
  'image',
  'image_url',
  'img',
  'pic',
  'adv_image',
  'adv_pic',
  'adv_pic_url',
  'square_image',
  'rectangle1_image',
  'rectangle2_image',
]

const ACTIONS: Readonly<Record<string, BannerAction>> = {
  items: 'items',
  goods: 'items',
  item: 'items',
  special: 'special',
  event: 'special',
  keyword: 'keyword',
  search: 'keyword',
  url: 'url',
  link: 'url',
}

function actionOf(banner: LooseRecord): Pick<MallBanner, 'actionType' | 'actionData'> {
  const source = isRecord(banner.data) ? banner.data : banner
  const kind = textIn(source, 'type', 'action_type') || textIn(banner, 'type')
  const actionType = ACTIONS[kind.trim().toLowerCase()]
  if (!actionType) return { actionType: '', actionData: '' }
  return {
    actionType,
    actionData: textIn(source, 'data', 'action_data', 'url', 'keyword').trim(),
  }
}

const textsOf = (row: LooseRecord) => ({
  title: textIn(row, 'title', 'name'),
  subtitle: textIn(row, 'desc', 'text'),
})

const mapBanners = (rows: readonly unknown[]): MallBanner[] =>
  rows
    .map((row, index) => {
      const banner = asRecord(row)
      return {
        id: `banner-${index}`,
        image: resolveUploadUrl(firstPresent(...fields(banner, ...PICTURES))),
        ...textsOf(banner),
        count: '',
        ...actionOf(banner),
        raw: banner,
      }
    })
    .filter(({ image }) => image)

/** The pictures of one block of the special list, as banner rows. */
function blockPictures(block: LooseRecord): unknown[] {
  const { title, subtitle: desc } = textsOf(block)
  const pictures: unknown[] = block.image ? [block] : []
  for (const item of toValueList(block.item).map(asRecord)) {
    if (!item.image) continue
    const own = textsOf(item)
    pictures.push({ ...item, title: own.title || title, desc: own.subtitle || desc })
  }
  for (const place of ['square', 'rectangle1', 'rectangle2']) {
    const image = block[`${place}_image`]
    if (!image) continue
    pictures.push({
      image,
      title,
      desc,
      type: block[`${place}_type`],
      data: block[`${place}_data`],
    })
  }
  return pictures
}

/** The shop's banners. A home without any borrows the pictures of its special blocks. */
export function bannersOf(bannerList: unknown, specialList: unknown): MallBanner[] {
  const banners = mapBanners(toValueList(bannerList))
  if (banners.length) return banners
  const blocks = toValueList(specialList).flatMap(toValueList).filter(isRecord)
  return mapBanners(blocks.flatMap(blockPictures))
}
