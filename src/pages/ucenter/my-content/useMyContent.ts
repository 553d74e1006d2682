import { computed, ref, watch } from 'vue'
import { hasKitLogin, syncMemberSession } from '~/common/memberSession'
import { myContentPage } from '~/common/routes'
import { useBump } from '~/components/bump/useBump'
import { useEntryChanges } from '~/components/manage/useEntryChanges'
import { useOwnEntries } from '~/components/manage/useOwnEntries'
import { findKind } from '~/config/kinds'
import { notes } from '~/config/signals'
import { platform } from '~/platform/current'
import { usePage } from '~/platform/page'
import { takeNote } from '~/platform/store'
import { decodedText } from '~/common/text'
import { isUsed, type ContentCard } from './cards'
import { bumpCard, changingCard, formOf } from './managing'
import { isContentMode, loadMode } from './modes'
import { useLifeEditor } from './useLifeEditor'

/** The card that an address asks for: by one of its ids, and by its kind or the name of its list. */
function targetIn(query: Readonly<Record<string, string | undefined>>) {
  const id = Number(query.target_id) || 0
  const commonId = Number(query.target_common_id) || 0
  const type = decodedText(query.target_type ?? '')
  return (card: ContentCard) => {
    const listName = isUsed(card) ? 'used' : card.post ? 'community' : undefined
    const isOfType = !type || type === listName || findKind(type) === card.kind
    return isOfType && ((id > 0 && id === card.id) || (commonId > 0 && commonId === card.commonId))
  }
}

/** All that the member has published or joined, one kind at a time. */
export function useMyContent() {
  const { query } = usePage()
  const asked = query.mode ?? ''
  const mode = isContentMode(asked) ? asked : 'used'
  /** The others change on the pages that their cards open. */
  const changesHere = mode === 'used' || mode === 'community'
  const isTarget = targetIn(query)
  let wantsEditor = Number(query.edit) === 1

  /** Only posts and used things are shown with one of them first. */
  function targetFirst(cards: ContentCard[]): ContentCard[] {
    const target = cards.find((card) => (isUsed(card) || card.post) && isTarget(card))
    return target ? [target, ...cards.filter((card) => card !== target)] : cards
  }

  const cards = ref<readonly ContentCard[]>([])
  const { data, state, guestText, reload, renew, changed } = useOwnEntries(
    async () => {
      // Without the account login it would end the session of a member whose key still works.
      if (hasKitLogin()) await syncMemberSession({ force: true }).catch(() => undefined)
      return targetFirst(await loadMode(mode))
    },
    { isStale: () => takeNote(notes.myContentChanged) !== undefined || !changesHere },
  )

  const pageUrl = () => myContentPage({ mode })
  const editor = useLifeEditor(cards, pageUrl)

  function take(loaded: ContentCard[] = []) {
    cards.value = loaded
    const target = loaded.find(isTarget)
    if (!wantsEditor || editor.isOpen.value || target?.kind !== 'lifePost') return
    wantsEditor = false
    void editor.open(target)
  }
  watch(data, take, { flush: 'sync' })

  return {
    mode,
    cards: computed(() => cards.value),
    state,
    guestText,
    reload,
    editor,
    bump: useBump(cards, bumpCard, { pageUrl, renew }),
    ...useEntryChanges(cards, changingCard, { pageUrl, changed, renew }),
    async edit(card: ContentCard) {
      const form = formOf(card)
      if (form) await platform().router.openPage(form)
    },
  }
}

export type MyContent = ReturnType<typeof useMyContent>
