/*
 * Holds the member's listings and the id of the chosen one, from which the chosen listing is
 * computed. A new list comes in through take; a change of status asks first, sends, and then
 * renews through the caller, which is expected to bring the next list. Editing and changing work
 * on the listing they are given, not on the chosen one.
 */
import { computed, ref } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import { editPage } from '~/common/routes'
import { tellChange } from '~/common/tellChange'
import { bumpRestaurant } from '~/components/bump/kinds'
import { useBump } from '~/components/bump/useBump'
import { updatePensionListingStatus } from '~/data/restaurants/calls'
import type { PensionListing } from '~/data/restaurants/listing'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'

const questions = {
  hide: 'hideListingConfirm',
  show: 'showListingConfirm',
  delete: 'deleteListingConfirm',
} as const

/** The restaurants that the member runs. One of them is chosen; what is tapped is what changes. */
export function useOwnRestaurants(pageUrl: () => string, onChanged: () => Promise<unknown>) {
  const listings = ref<readonly PensionListing[]>([])
  // Zero until something is chosen, and again when an empty list comes in.
  const chosenId = ref(0)
  const { run } = useMemberAction(pageUrl)
  // The home feed is told before the lists are asked for again. The bump gets onChanged itself and
  // so passes this by.
  const renew = () => {
    tellChange('homeFeedChanged')
    return onChanged()
  }

  return {
    listings,
    chosen: computed(() => listings.value.find(({ itemsId }) => itemsId === chosenId.value)),
    bump: useBump(listings, bumpRestaurant, { pageUrl, renew: onChanged }),

    choose(id: number) {
      chosenId.value = id
    },

    /** The choice stays as long as there is such a restaurant. */
    take(list: readonly PensionListing[]) {
      listings.value = list
      // Only the id is kept, so the same choice shows the data of the new list. With 2001 chosen
      // and only 2008 and 2010 in the list, 2008 becomes the choice.
      const isThere = list.some(({ itemsId }) => itemsId === chosenId.value)
      if (!isThere) chosenId.value = list[0]?.itemsId ?? 0
    },

    async edit({ itemsId, itemsCommonId }: PensionListing) {
      if (!itemsId) return
      const ids = { items_id: itemsId, items_commonid: itemsCommonId }
      await platform().router.openPage(editPage('restaurant', ids))
    },

    async change(listing: PensionListing, action: keyof typeof questions) {
      const { itemsId, itemsCommonId } = listing
      if (!itemsId) return
      const ask = async () => {
        const text = t(`pension.manage.${questions[action]}`)
        const isSure = await platform().feedback.confirm({
          title: t('common.tips'),
          text,
          ...(action === 'delete' && {
            confirmText: t('common.delete'),
            confirmColor: 'var(--danger)',
          }),
        })
        // After a no, nothing is sent and the home feed isn't told.
        if (!isSure) return
        const ids = { items_id: itemsId, items_commonid: itemsCommonId }
        await updatePensionListingStatus({ ...ids, action })
        toast(t('common.success'))
        await renew()
      }
      await run(itemsId, ask, { renew })
    },
  }
}

export type OwnRestaurants = ReturnType<typeof useOwnRestaurants>
