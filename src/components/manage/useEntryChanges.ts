import type { Ref } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import { tellChange } from '~/common/tellChange'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import { word } from './words'

/** How entries of one kind change their state, and how they go. */
export interface ChangingKind<Entry> {
  /** Empty for an entry that the backend can't be asked about. */
  idOf: (entry: Entry) => string | number
  /** Two records of one thing; without it the ids decide. */
  isSame?: (one: Entry, other: Entry) => boolean
  statusOf: (entry: Entry) => string
  /** Answers what the entry says from now on. */
  setStatus: (entry: Entry, status: string) => Promise<Partial<Entry>>
  remove: (entry: Entry) => Promise<unknown>
  /** Is asked before it goes. */
  question: () => string
  questionTitle?: () => string
  /** Is said when it has gone. */
  removedText?: () => string
}

/** Where it happens; `changed` and `renew` are those of `useOwnEntries`. */
export interface ManagedPage {
  pageUrl: () => string
  changed: () => unknown
  renew: () => unknown
}

/**
 * What a member does with their own entries. The one that was tapped is the one that changes,
 * whatever has been loaded or tapped meanwhile. The home feed hears of it.
 */
export function useEntryChanges<Entry>(
  list: Ref<readonly Entry[]>,
  kind: ChangingKind<Entry>,
  { pageUrl, changed, renew }: ManagedPage,
) {
  const { idOf, isSame = (one, other) => idOf(one) === idOf(other) } = kind
  const { run, isBusy } = useMemberAction(pageUrl)
  const tellHome = () => tellChange('homeFeedChanged')
  const options = {
    renew() {
      tellHome()
      return renew()
    },
  }

  async function change(entry: Entry, task: () => Promise<readonly Entry[] | undefined>) {
    if (!idOf(entry)) return
    const whole = async () => {
      const entries = await task()
      if (!entries) return
      list.value = entries
      tellHome()
      void changed()
    }
    await run(idOf(entry), whole, options)
  }

  return {
    isChanging: (entry: Entry, status: string) => isBusy(`${idOf(entry)} ${status}`),

    async changeStatus(entry: Entry, status: string) {
      if (kind.statusOf(entry) === status) return
      const send = async () => {
        const fields = await kind.setStatus(entry, status)
        return list.value.map((each) => (isSame(each, entry) ? { ...each, ...fields } : each))
      }
      // One change at a time, and only its own button turns.
      await change(entry, () => run(`${idOf(entry)} ${status}`, send, options))
    },

    remove: (entry: Entry) =>
      change(entry, async () => {
        const isSure = await platform().feedback.confirm({
          title: kind.questionTitle?.() ?? word('deleteTitle'),
          text: kind.question(),
          confirmText: t('common.delete'),
          confirmColor: '#d26161',
        })
        if (!isSure) return undefined
        await kind.remove(entry)
        toast(kind.removedText?.() ?? t('common.success'), { icon: 'success' })
        return list.value.filter((each) => !isSame(each, entry))
      }),
  }
}
