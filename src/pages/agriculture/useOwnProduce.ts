/*
 * Holds the listings that a member sells and what can be done with them. The list starts empty and
 * is filled by the caller; useEntryChanges and useBump work on that same ref. ownProduce tells the
 * shared code how to identify, change and remove a listing.
 */
import { ref } from 'vue'
import { editPage, kindPage } from '~/common/routes'
import { bumpProduce } from '~/components/bump/kinds'
import { useBump } from '~/components/bump/useBump'
import {
  useEntryChanges,
  type ChangingKind,
  type ManagedPage,
} from '~/components/manage/useEntryChanges'
import { updateAgricultureListingStatus } from '~/data/produce/calls'
import type { AgricultureListing } from '~/data/produce/listing'
import { textIn } from '~/data/values'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import { word } from './words'

export const produceStatuses = ['available', 'paused', 'completed'] as const

export function statusText(status: string): string {
  // The search narrows the plain string to a status that word() has a text for; an unknown one is
  // shown as it came.
  const known = produceStatuses.find((each) => each === status)
  return known ? word(known) : status
}

const idsOf = ({ itemsId, itemsCommonId }: AgricultureListing) => ({
  items_id: itemsId,
  items_commonid: itemsCommonId,
})

const ownProduce: ChangingKind<AgricultureListing> = {
  idOf: ({ itemsId, itemsCommonId }) => itemsId || itemsCommonId,
  /** Either id names a listing, as long as it has one. */
  isSame: (one, other) =>
    (one.itemsId > 0 && one.itemsId === other.itemsId) ||
    (one.itemsCommonId > 0 && one.itemsCommonId === other.itemsCommonId),
  statusOf: ({ status }) => status,
  // What the service answers wins over what was wanted. If it names no status or label, the wanted
  // status and its own text fill in.
  async setStatus(listing, wanted) {
    const { data } = await updateAgricultureListingStatus({ ...idsOf(listing), status: wanted })
    toast(t('common.success'), { icon: 'success' })
    const status = textIn(data, 'status') || wanted
    return { status, statusLabel: textIn(data, 'status_label') || statusText(status) }
  },
  // Removing is a change of status too, to 'deleted'.
  remove: (listing) => updateAgricultureListingStatus({ ...idsOf(listing), status: 'deleted' }),
  question: () => word('deleteConfirm'),
}

/** The newest first. Of several from one moment, the one that the page was opened for. */
export const sortListings = (listings: readonly AgricultureListing[], wantedId: number) => {
  // A wantedId of 0 prefers none, so listings without an id gain nothing from it.
  const isWanted = ({ itemsId }: AgricultureListing) => Number(wantedId > 0 && itemsId === wantedId)
  // Sorts a copy, as the list passed in is read-only. The wanted listing counts only when the
  // times are equal: it never passes a newer one.
  return [...listings].sort(
    (one, other) => other.sortTime - one.sortTime || isWanted(other) - isWanted(one),
  )
}

/** What the member sells. */
export function useOwnProduce(page: ManagedPage) {
  const listings = ref<readonly AgricultureListing[]>([])
  const { router } = platform()

  return {
    listings,
    ...useEntryChanges(listings, ownProduce, page),
    bump: useBump(listings, bumpProduce, page),
    // Without an itemsId there is no page to lead to, so nothing happens.
    async open({ itemsId }: AgricultureListing) {
      if (itemsId) await router.openPage(kindPage('produce', itemsId))
    },
    edit: (listing: AgricultureListing) => router.openPage(editPage('produce', idsOf(listing))),
  }
}

export type OwnProduce = ReturnType<typeof useOwnProduce>
