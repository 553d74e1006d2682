import { v1Upload } from '~/common/upload'
import { isVideoUrl, resolveSiteUrl } from '~/data/media'
import { asRecord, firstText, fields, numberIn, recordIn, textIn, toValueList } from '~/data/values'
import { pickLocalizedText } from '~/data/bilingual'
import { requestMallApi } from '../request'

/** A photo or a film of a review that is being written; it is stored already. */
export interface ReviewMedia {
  file_name: string
  file_type: string
  /** Where it can be seen: the stored file, else the phone's own. */
  url: string
}

export interface ReviewLine {
  /** Of the order's line: what the review is sent under. */
  recId: number
  itemsId: number
  title: string
  image: string
}

/** An order that waits for its buyer's review. */
export interface OrderToReview {
  lines: ReviewLine[]
  storeName: string
  /** Only other stores than the service's own are rated. */
  ratesStore: boolean
}

export async function fetchOrderToReview(orderId: number): Promise<OrderToReview> {
  const params = { order_id: orderId }
  const { data } = await requestMallApi('member_evaluate', 'index', params, { auth: true })
  const store = recordIn(data, 'store_info')
  return {
    lines: toValueList(asRecord(data).order_items).map((row) => ({
      recId: numberIn(row, 'rec_id'),
      itemsId: numberIn(row, 'items_id'),
      title: pickLocalizedText(asRecord(row).items_name),
      image: resolveSiteUrl(textIn(row, 'items_image_url')),
    })),
    storeName: textIn(store, 'store_name'),
    ratesStore: numberIn(store, 'is_own_shop') !== 1,
  }
}

export const isReviewVideo = ({ file_name, file_type, url }: ReviewMedia): boolean =>
  file_type.toLowerCase() === 'video' || [file_name, url].some(isVideoUrl)

/** `index` counts the media that the line has already. Rejects also when nothing was stored. */
export async function uploadReviewMedia(
  path: string,
  kind: 'image' | 'video',
  { recId, index }: { recId: number; index: number },
): Promise<ReviewMedia> {
  const { data } = await v1Upload(
    'member_evaluate',
    'save_img',
    path,
    { id: recId, image_index: index, media_type: kind },
    { withAuth: true, uploadType: kind },
  )
  const file_name = textIn(data, 'file_name', 'file_path')
  if (!file_name) throw new Error('')
  return {
    file_name,
    file_type: firstText(...fields(data, 'file_type', 'media_type'), kind),
    url: textIn(data, 'file_url') || path,
  }
}

export interface LineReview {
  recId: number
  score: number
  content: string
  anonymous: boolean
  media: readonly ReviewMedia[]
}

export interface StoreScores {
  desc: number
  service: number
  delivery: number
}

export const saveOrderReview = (
  orderId: number,
  reviews: readonly LineReview[],
  { desc, service, delivery }: StoreScores,
) =>
  requestMallApi(
    'member_evaluate',
    'save',
    {
      order_id: orderId,
      store_desccredit: desc,
      store_servicecredit: service,
      store_deliverycredit: delivery,
      items: JSON.stringify(
        Object.fromEntries(
          reviews
            .filter(({ recId }) => recId)
            .map(({ recId, score, content, anonymous, media }) => [
              recId,
              {
                score,
                comment: content,
                anony: Number(anonymous),
                evaluate_image: media.map(({ file_name, file_type }) => ({ file_name, file_type })),
              },
            ]),
        ),
      ),
    },
    { post: true, auth: true },
  )
