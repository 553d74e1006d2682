import { ApiError, isInvalidResponseError, type ApiReply } from '~/common/v1Api'
import {
  asRecord,
  fields,
  firstPresent,
  firstSet,
  isRecord,
  listFromText,
  numberOrDefault,
  textIn,
  textOf,
  toBool,
  type LooseRecord,
} from '~/data/values'
import { requestMallApi } from '../request'

type Check = (ids: readonly unknown[]) => Promise<number[]>

const ID_FIELDS = [
  'favorite_ids',
  'fav_ids',
  'items_ids',
  'items_id',
  'favorite_list',
  'favorite_map',
  'favorites',
  'list',
]

/** The ids come as a list, a text with commas, rows, or a record that says yes or no of each id. */
export function parseFavoriteIds(data: unknown): number[] {
  const sent = firstPresent(...fields(data, ...ID_FIELDS))
  const ids = isRecord(sent)
    ? Object.keys(sent).filter((id) => toBool(sent[id]) || Number(sent[id]) === Number(id))
    : listFromText(sent).map((entry) =>
        isRecord(entry) ? firstSet(...fields(entry, 'items_id', 'fav_id', 'id')) : entry,
      )
  return ids.map((id) => numberOrDefault(id)).filter(Boolean)
}

const createCheck =
  (controller: string, field: string): Check =>
  async (ids) => {
    const asked = ids.map((id) => numberOrDefault(id)).filter(Boolean)
    if (!asked.length) return []
    const params = { [field]: asked.join(',') }
    const options = { post: true, auth: true }
    return parseFavoriteIds(
      (await requestMallApi(controller, 'favorites_check', params, options)).data,
    )
  }

/** Those of the items that are favourites of the member. */
export const checkGoodsFavorites = createCheck('member_favorites', 'items_ids')

/** Those of the stores that are favourites of the member. */
const checkStoreFavorites = createCheck('member_favorites_store', 'store_ids')

/** Whether the backend has the wanted state by now; null when it can't be asked. */
async function confirmFavoriteState(id: unknown, wanted: boolean, check: Check) {
  const known = numberOrDefault(id)
  if (!known) return null
  try {
    return (await check([known])).includes(known) === wanted
  } catch {
    return null
  }
}

/** Failures after which the backend itself said that nothing had changed. */
const refuted = new WeakSet<Error>()

export type FavoriteReply = Pick<ApiReply, 'data'> & { raw: LooseRecord | null }

const assumedReply = (confirmed: boolean): FavoriteReply => ({
  data: { assumed: true, confirmed, optimistic: !confirmed },
  raw: null,
})

/**
 * Adds or removes a favourite. A failed call may have worked all the same, so the backend is asked
 * what it has now. An answer that nobody can read counts as done unless the backend says otherwise.
 */
const createChange =
  (controller: string, action: string, idFields: readonly string[], check: Check) =>
  async (id: number | string): Promise<FavoriteReply> => {
    const params = Object.fromEntries(idFields.map((name) => [name, id]))
    try {
      return await requestMallApi(controller, action, params, { post: true, auth: true })
    } catch (error) {
      const unreadable = isInvalidResponseError(error)
      const confirmed = await confirmFavoriteState(id, action === 'favorites_add', check)
      if (confirmed || (confirmed === null && unreadable)) return assumedReply(Boolean(confirmed))
      if (confirmed === null) throw error
      // Pages have words of their own for a failure without a text.
      const failure = unreadable ? new ApiError('', { originalError: error }) : error
      if (failure instanceof Error) refuted.add(failure)
      throw failure
    }
  }

const GOODS = 'member_favorites'
const STORES = 'member_favorites_store'
const GOODS_IDS = ['items_id', 'items_ids']
const STORE_IDS = ['store_id', 'fav_id']

export const addGoodsFavorite = createChange(GOODS, 'favorites_add', GOODS_IDS, checkGoodsFavorites)
export const removeGoodsFavorite = createChange(
  GOODS,
  'favorites_del',
  ['fav_id', ...GOODS_IDS],
  checkGoodsFavorites,
)
export const addStoreFavorite = createChange(
  STORES,
  'favorites_add',
  STORE_IDS,
  checkStoreFavorites,
)
export const removeStoreFavorite = createChange(
  STORES,
  'favorites_del',
  STORE_IDS,
  checkStoreFavorites,
)

const ALREADY_FAVORITE = ['already', '이미', '已收藏', '已经收藏']
const NO_FAVORITE = ['삭제 실패', '취소 실패', '取消失败', 'not found']
/** Says nothing of the item unless it was to be removed. */
const UNKNOWN_FAVORITE = '파라미터 오류'

/**
 * The state that a failed change reveals: the item was a favourite already, or never was one. The
 * message may have lost it to a text that the member understands, so the backend's own counts too.
 */
export function favoriteStateFromError(error: unknown, removing = false): boolean | null {
  if (error instanceof Error && refuted.has(error)) return null
  const { payload } = asRecord(error)
  const sent = textIn(asRecord(payload).data, 'error')
  const text = [textIn(error, 'message'), textOf(error), sent].join('\n').toLowerCase()
  const says = (words: string) => text.includes(words)
  if (ALREADY_FAVORITE.some(says)) return true
  return NO_FAVORITE.some(says) || (removing && says(UNKNOWN_FAVORITE)) ? false : null
}

/** The second way to give up a used thing, for backends that know it by its favourite's number. */
export const removeUsedFavorite = (favoriteId: number) =>
  requestMallApi(
    'member_flea',
    'favorites_del_json',
    { fav_id: favoriteId },
    { post: true, auth: true },
  )
