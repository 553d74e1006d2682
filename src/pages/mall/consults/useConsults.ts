/*
 * Keeps the state behind an item's page of questions: the loaded answer, the tabs filtered from it
 * and the sheet for writing. Adding, editing and removing go through `useCommentActions`, which
 * writes back into that same answer through `change` and `count`, so tabs and totals follow by
 * themselves. Loading starts with the page, while asking goes through `run` with this page's
 * address, so that a guest can return here after the login.
 */
import { computed, ref } from 'vue'
import { useLatest } from '~/common/loader'
import { useMemberAction } from '~/common/memberAction'
import { ensureApiKey } from '~/common/memberSession'
import { failureText } from '~/common/records'
import { shopConsultsPage } from '~/common/routes'
import { decodedText } from '~/common/text'
import { useCommentActions } from '~/components/comments/useCommentActions'
import {
  addGoodsConsult,
  deleteGoodsConsult,
  editGoodsConsult,
  fetchGoodsConsults,
  type GoodsConsult,
} from '~/data/shop/goods/consults'
import { currentNickname } from '~/data/viewer'
import { toast } from '~/platform/feedback'
import { onBarButton, onPageLoad, usePage } from '~/platform/page'
import { t } from '~/texts/translate'

const TABS = ['all', 'replied', 'waiting'] as const
type Tab = (typeof TABS)[number]

const belongs: Readonly<Record<Tab, (consult: GoodsConsult) => boolean>> = {
  all: () => true,
  replied: ({ reply }) => reply !== '',
  waiting: ({ reply }) => reply === '',
}

/** The questions about an item. One answer feeds all tabs. */
export function useConsults() {
  const { query } = usePage()
  // A missing or non-numeric id becomes 0, which `reload` and the returned `state` both take as
  // having no item.
  const itemsId = Number(query.items_id || query.id) || 0
  const pageUrl = shopConsultsPage({
    items_id: itemsId,
    title: decodedText(query.title ?? ''),
  })
  const { run } = useMemberAction(pageUrl)

  const { data, state, error, load } = useLatest(async () => {
    // Right after a start the key is still on its way: without it nobody has questions of their own.
    await ensureApiKey()
    return fetchGoodsConsults(itemsId)
  })
  async function reload() {
    if (!itemsId) return
    await load()
    // A failed load is read from `state` once it has settled; the backend's own message goes
    // before the general text.
    if (state.value === 'error') {
      toast(failureText(error.value, 'message') || t('mall.consults.loadFailed'))
    }
  }
  onPageLoad(() => void reload())

  const known = computed(() => data.value ?? { list: [], count: 0 })
  // Writable because the comment actions adjust it. Setting it replaces the whole answer, since
  // `data` has to get a new object for the tabs to be computed again.
  const count = computed({
    get: () => known.value.count,
    set: (changed) => void (data.value = { ...known.value, count: changed }),
  })

  const isWriting = ref(false)
  const usesNickname = ref(true)
  const nickname = ref('')

  const actions = useCommentActions<GoodsConsult>({
    change(edit) {
      data.value = { ...known.value, list: [...edit(known.value.list)] }
    },
    count,
    reload,
    texts: {
      added: t('mall.detail.consultAdded'),
      failed: t('mall.detail.consultFailed'),
      empty: t('mall.detail.consultPlaceholder'),
    },
    calls: {
      async add(content) {
        await addGoodsConsult({
          itemsId,
          content,
          isAnonymous: !usesNickname.value,
          nickname: usesNickname.value ? nickname.value : '',
        })
        isWriting.value = false
        return { count: 0 }
      },
      async edit(consultId, content) {
        const { consult } = await editGoodsConsult({ itemsId, consultId, content })
        isWriting.value = false
        return { comment: consult }
      },
      remove: (consultId) => deleteGoodsConsult({ itemsId, consultId }),
    },
  })

  const ask = () =>
    run('ask', async () => {
      // An edit still open would keep its hold on the sheet, so it ends before a new question
      // starts.
      actions.cancelEdit()
      nickname.value = currentNickname() || t('mall.detail.defaultNickname')
      isWriting.value = true
    })
  onBarButton(() => void ask())

  return {
    tabs: computed(() =>
      TABS.map((key) => {
        const shown = known.value.list.filter(belongs[key])
        // The backend's count may exceed the loaded list, so it goes first: with a count of 30 and
        // 20 loaded, the first tab says 30. The other two count what is loaded.
        const total = key === 'all' ? count.value || shown.length : shown.length
        const told = data.value ? total : ''
        return { key, name: `${t(`mall.consults.tabs.${key}`)} ${told}`, list: shown }
      }),
    ),
    /** Without an item there is nothing to wait for. */
    state: computed(() => (itemsId ? state.value : 'done')),
    reload,
    /** Whether the sheet is open, for a new question or an old one. */
    isWriting: computed({
      get: () => isWriting.value || actions.editing.value > 0,
      set(open) {
        isWriting.value = open
        // Closing has to end the edit as well: `editing` above 0 alone keeps the getter true.
        if (!open) actions.cancelEdit()
      },
    }),
    usesNickname,
    nickname,
    actions,
  }
}
