import type { Ref } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import { tellChange } from '~/common/tellChange'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import type { ManagedPage } from '../manage/useEntryChanges'
import type { BumpKind } from './kinds'
import { bumpWait, formatBumpWait, withBump, type Bumpable } from './rule'

const text = (name: string, seconds = 0) =>
  t(`mine.myContent.${name}`, { time: formatBumpWait(seconds) })

/**
 * Moves a member's own entries to the top of their lists, one at a time. Goes with `BumpButton`. An
 * entry that has moved comes first in `list`.
 */
export function useBump<Entry extends Bumpable>(
  list: Ref<readonly Entry[]>,
  kind: BumpKind<Entry>,
  { pageUrl, renew }: Pick<ManagedPage, 'pageUrl' | 'renew'>,
) {
  const { idOf, mayBump, inHomeFeed = false } = kind
  const { run, isBusy } = useMemberAction(pageUrl)
  const tellHome = () => inHomeFeed && tellChange('homeFeedChanged')

  async function send(entry: Entry) {
    const { data } = await kind.send(entry)
    const names = inHomeFeed ? ['sort_time', 'bump_time'] : ['bump_time', 'sort_time']
    // It may have been loaded anew meanwhile.
    const known = list.value.find((each) => idOf(each) === idOf(entry)) ?? entry
    const others = list.value.filter((each) => each !== known)
    list.value = [withBump(known, data, names), ...others]
    tellHome()
    toast(inHomeFeed ? t('common.success') : text('bumpSuccess'), { icon: 'success' })
  }

  const options = {
    /** A lost answer may have moved it before. */
    renew() {
      tellHome()
      return renew()
    },
  }

  return {
    mayBump,
    /** How the button of an entry looks. Nothing counts the wait down: it is told anew with each drawing. */
    look(entry: Entry) {
      const wait = bumpWait(entry)
      return {
        label: wait ? text('bumpWait', wait) : text('bumpAction'),
        dim: !mayBump(entry) || wait > 0,
        busy: isBusy('bump'),
      }
    },
    async bump(entry: Entry) {
      const wait = bumpWait(entry)
      const refusal = mayBump(entry) ? wait && text('bumpWaitToast', wait) : kind.closedText?.()
      if (refusal) toast(refusal)
      else if (mayBump(entry)) await run('bump', () => send(entry), options)
    },
  }
}
