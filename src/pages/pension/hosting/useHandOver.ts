/*
 * Keeps one draft of a handover: the listing, the keyword, the members found and the one chosen.
 * Opening it with a listing resets the rest, a search fills in members, and sending asks for a yes
 * first, then waits for onDone. The draft can move on to another listing while a request is under
 * way, so both requests remember the listing they began with and compare it before they touch the
 * draft again.
 */
import { reactive } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import {
  findPensionHeirs,
  handOverPensionListing,
  type PensionHeir,
} from '~/data/restaurants/handOver'
import type { PensionListing } from '~/data/restaurants/listing'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'

const text = (name: string, values = {}) => t(`pension.manage.${name}`, values)

export const heirName = ({ memberName, memberLogin, memberId }: PensionHeir): string =>
  memberName || memberLogin || `ID ${memberId}`

/** Gives a restaurant to another member, with all that is booked there. */
export function useHandOver(pageUrl: () => string, onDone: () => Promise<unknown>) {
  const { run, isBusy } = useMemberAction(pageUrl)
  const draft = reactive({
    open: false,
    listing: undefined as PensionListing | undefined,
    keyword: '',
    members: [] as readonly PensionHeir[],
    chosen: undefined as PensionHeir | undefined,
    searched: false,
  })

  return {
    draft,
    isSearching: () => isBusy('search'),
    isSending: () => isBusy('send'),

    start(listing: PensionListing) {
      // Without a common id the draft stays shut: that id goes out with the handover.
      if (!listing.itemsCommonId) return
      const fresh = { keyword: '', members: [], chosen: undefined, searched: false }
      Object.assign(draft, fresh, { open: true, listing })
    },

    async search(typed = draft.keyword) {
      const keyword = typed.trim()
      draft.keyword = typed
      if (!keyword) return toast(text('transferSearchRequired'))
      // Read through the draft, as in the comparison below: both sides are then the same reactive
      // proxy, which the plain object given to start would not equal.
      const { listing } = draft
      await run('search', async () => {
        draft.chosen = undefined
        draft.searched = true
        let found: readonly PensionHeir[] = []
        try {
          found = await findPensionHeirs(keyword)
        } finally {
          // Runs after a failure too: found is still empty then, so members of the last keyword
          // don't stand under the new one.
          if (draft.listing === listing) draft.members = found
        }
      })
    },

    async submit() {
      const { listing, chosen } = draft
      if (!listing || !chosen) return
      await run(
        'send',
        async () => {
          const isSure = await platform().feedback.confirm({
            title: t('common.tips'),
            text: text('transferConfirm', { name: heirName(chosen) }),
          })
          if (!isSure) return
          await handOverPensionListing({
            items_id: listing.itemsId,
            items_commonid: listing.itemsCommonId,
            target_member_id: chosen.memberId,
          })
          if (draft.listing === listing) draft.open = false
          toast(text('transferSuccess'))
          await onDone()
        },
        { failed: text('transferFailed'), renew: onDone },
      )
    },
  }
}

export type HandOver = ReturnType<typeof useHandOver>
