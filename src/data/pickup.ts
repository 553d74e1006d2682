/*
 * Loads the things that wait at sellers for a pickup runner and reports what becomes of them. A
 * runner goes from the groups per seller to one seller's tasks, and from there to a status change;
 * pictures or videos are uploaded before it, since the change carries them in its media field. The
 * mappers turn loose rows into fixed shapes, many of them under snake-case or camel-case names.
 * The summary reuses the unfiltered list to learn both whether the viewer is a runner and how much
 * is still open.
 */
import { v1Upload } from '~/common/upload'
import { ApiError, isAuthError, v1Request } from '~/common/v1Api'
import { t } from '~/texts/translate'
import { postWithAuth } from './request'
import {
  asRecord,
  fields,
  firstSet,
  numberIn,
  parseJsonArray,
  recordIn,
  textIn,
  toNumber,
  type LooseRecord,
} from './values'

export interface PickupRegionTab {
  /** Empty for all. */
  key: string
  label: string
  count: number
}

/** Everything that waits at one seller's. */
export interface PickupSellerGroup {
  sellerMemberId: number
  sellerName: string
  phone: string
  city: string
  district: string
  itemCount: number
  /** How many things are in each status, in the order of the backend. */
  statusCounts: Readonly<Record<string, number>>
}

export interface PickupTask {
  id: number
  itemsId: number
  commonId: number
  title: string
  cover: string
  /**
   * Stays text as the backend words it; adding prices up would need parsing first.
   */
  price: string
  status: string
  date: string
  time: string
  areaInfo: string
  address: string
}

/**
 * Empty texts mean no choice: the summary asks for everything that way.
 */
export interface PickupRegion {
  city: string
  district: string
}

/**
 * A tab with neither label nor key gets the text for "all", which matches the meaning of an empty
 * key.
 */
const toTab = (value: unknown): PickupRegionTab => ({
  key: textIn(value, 'key'),
  label: textIn(value, 'label', 'key') || t('common.all'),
  count: numberIn(value, 'count'),
})

const toGroup = (value: unknown): PickupSellerGroup => ({
  sellerMemberId: numberIn(value, 'seller_member_id', 'sellerMemberId'),
  sellerName: textIn(value, 'seller_name', 'sellerName') || t('pickupManager.unknownSeller'),
  phone: textIn(value, 'phone').trim(),
  city: textIn(value, 'city'),
  district: textIn(value, 'district'),
  itemCount: numberIn(value, 'item_count', 'itemCount'),
  statusCounts: Object.fromEntries(
    Object.entries(recordIn(value, 'status_counts', 'statusCounts')).map(([status, count]) => [
      status,
      toNumber(count),
    ]),
  ),
})

const toTask = (value: unknown): PickupTask => ({
  id: numberIn(value, 'pickup_id'),
  itemsId: numberIn(value, 'items_id', 'itemsId'),
  commonId: numberIn(value, 'items_commonid', 'itemsCommonId'),
  title: textIn(value, 'title'),
  cover: textIn(value, 'cover'),
  price: textIn(value, 'price'),
  status: textIn(value, 'status'),
  date: textIn(value, 'pickup_date'),
  time: textIn(value, 'pickup_time'),
  areaInfo: textIn(value, 'area_info', 'areaInfo', 'pickup_area_info', 'pickupAreaInfo'),
  address: textIn(value, 'address', 'pickup_address', 'pickupAddress'),
})

const runner = { withAuth: true }

/** The runner's sellers, with the cities and districts to choose from. */
export async function fetchPickups({ city, district }: PickupRegion) {
  const { data } = await v1Request('member_pickup', 'list', { city, district }, runner)
  // The first of the names that is set wins. Its value may be a list or the JSON text of one, as
  // parseJsonArray takes both.
  const rows = (...names: string[]) => parseJsonArray(firstSet(...fields(data, ...names)))
  // Groups without a positive seller id are dropped after mapping, because fetchSellerTasks needs
  // that id to ask for their items.
  return {
    cityTabs: rows('city_tabs', 'cityTabs').map(toTab),
    districtTabs: rows('district_tabs', 'districtTabs').map(toTab),
    groups: rows('groups')
      .map(toGroup)
      .filter(({ sellerMemberId }) => sellerMemberId > 0),
  }
}

export async function fetchSellerTasks(
  sellerMemberId: number,
  { city, district }: PickupRegion,
): Promise<PickupTask[]> {
  const params = { seller_member_id: sellerMemberId, city, district }
  const { data } = await v1Request('member_pickup', 'seller_items', params, runner)
  return parseJsonArray(asRecord(data).items).map(toTask)
}

/** Shows how a thing went back to its seller. */
export interface PickupReturnMedia {
  type: 'image' | 'video'
  url: string
  file: string
}

export async function uploadPickupMedia(
  type: PickupReturnMedia['type'],
  path: string,
): Promise<PickupReturnMedia> {
  // The extension goes without its dot and must be two to five letters or digits at the very end:
  // "tmp/a.jpeg" sends "jpeg", and a path without one sends an empty text.
  const { data } = await v1Upload(
    'member_pickup',
    'media_upload',
    path,
    { media_type: type, upload_file_ext: /\.([a-z\d]{2,5})$/i.exec(path)?.[1] ?? '' },
    { withAuth: true, fileField: 'file', uploadType: type },
  )
  const stored = {
    type,
    url: textIn(data, 'file_url', 'fileUrl', 'url'),
    file: textIn(data, 'file_name', 'fileName', 'file_path', 'filePath'),
  }
  // Either a URL or a file name is enough. A reply with neither counts as a failed upload, so that
  // no caller attaches media that points nowhere.
  if (!stored.url && !stored.file) throw new Error(t('common.failed'))
  return stored
}

/** What a runner still has to see to. */
const OPEN_STATES = ['requested', 'contacting', 'picking', 'cancel_requested']

export interface PickupManagerSummary {
  isPickupRunner: boolean
  /**
   * Things in an open state, summed over all sellers; 0 for whoever isn't a runner.
   */
  taskCount: number
}

/** The backend lists the tasks for runners and refuses everybody else. */
export const isRunnerRefusal = (failure: unknown): boolean =>
  failure instanceof ApiError && failure.isApiError === true && !isAuthError(failure)

/** Some backends don't refuse, but send nothing: a runner without tasks has tabs still. */
export async function fetchPickupSummary(): Promise<PickupManagerSummary> {
  try {
    const { groups, cityTabs } = await fetchPickups({ city: '', district: '' })
    // Each group gives one number per open state, with 0 for a state that it lacks. Counts of {
    // requested: 2, picking: 1 } become 2, 0, 1, 0 and add 3 to the sum; any other status is left
    // out.
    const counts = groups.flatMap(({ statusCounts }) =>
      OPEN_STATES.map((state) => statusCounts[state] ?? 0),
    )
    const isPickupRunner = groups.length + cityTabs.length > 0
    return { isPickupRunner, taskCount: counts.reduce((sum, count) => sum + count, 0) }
  } catch (failure) {
    // Only a refusal means that the viewer is no runner. Other failures, a lapsed login among
    // them, go on to the caller: answered with false here, they would look like a member without
    // tasks.
    if (!isRunnerRefusal(failure)) throw failure
    return { isPickupRunner: false, taskCount: 0 }
  }
}

/**
 * Moves one item of the pickup service, or all of a seller's items in a district, to a new status.
 * The change's fields go by their camel-case or their snake-case names.
 */
export async function updatePickupStatus(change: LooseRecord): Promise<LooseRecord> {
  // All fields are sent, also those that the change lacks. A change for a whole district names no
  // pickup, so its pickup_id goes as 0 and the seller, city and district say what is meant;
  // missing media go as an empty list.
  const { data } = await postWithAuth('member_pickup', 'update_status', {
    pickup_id: numberIn(change, 'pickupId', 'pickup_id'),
    seller_member_id: numberIn(change, 'sellerMemberId', 'seller_member_id'),
    city: textIn(change, 'city'),
    district: textIn(change, 'district'),
    status: textIn(change, 'status'),
    current_status: textIn(change, 'currentStatus', 'current_status'),
    return_method: textIn(change, 'returnMethod', 'return_method'),
    return_memo: textIn(change, 'returnMemo', 'return_memo', 'memo'),
    return_media: firstSet(...fields(change, 'returnMedia', 'return_media')) || [],
  })
  return asRecord(data)
}
