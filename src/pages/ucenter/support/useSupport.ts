/*
 * Holds the state of a customer service page: the member's questions, the form for a new one, help
 * articles by topic and the hotline. Loading the page fetches question types and opens the help
 * tabs, while each show reads the user and the questions again. Actions that need a member go
 * through `run`, whose key "send" also locks the form while a question is on its way.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { useLatest } from '~/common/loader'
import { ensureLoggedIn } from '~/common/loginGuard'
import { readKitUser } from '~/common/member'
import { useMemberAction } from '~/common/memberAction'
import { hasMemberSession } from '~/common/memberSession'
import { useTabbedFeed } from '~/components/feed/useTabbedFeed'
import { appConfig } from '~/config/hosts'
import { maskMobileName } from '~/data/names'
import {
  askSupport,
  fetchConsults,
  fetchConsultTypes,
  fetchHelpArticle,
  fetchHelpArticles,
  fetchHelpTopics,
} from '~/data/supportCalls'
import type { HelpArticle, HelpArticleClass } from '~/data/support'
import { textIn } from '~/data/values'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow } from '~/platform/page'
import { t, type TextParams } from '~/texts/translate'

const PAGE = '/pages/ucenter/support/support'

export const text = (name: string, params?: TextParams) => t(`mine.support.${name}`, params)

/** Customer service: questions with their answers, help to read, and a number to call. */
export function useSupport() {
  const { run, isBusy } = useMemberAction(PAGE)
  // The session is checked at each load, not once at setup. A guest gets an empty list without a
  // request, and the same loader works after the login.
  const forMember = <Answer>(load: () => Promise<Answer[]>) =>
    useLatest(async () => (hasMemberSession() ? load() : []))
  const consults = forMember(fetchConsults)
  const types = forMember(fetchConsultTypes)

  const topics = shallowRef<readonly HelpArticleClass[]>([])
  const help = useTabbedFeed<number, HelpArticle>({
    first: 0,
    // The first load only finds the topics: it opens the first one and leaves its own tab empty.
    // Every later call finds `topics` filled and fetches the articles of its topic.
    load: async (topic) => {
      if (topics.value.length) return { list: await fetchHelpArticles(topic) }
      const found = await fetchHelpTopics()
      // `topics` must be set before `help.open` below, or the load that this starts would ask for
      // the topics again. Without any topics one tab with id 0 stands in, so the list is not
      // empty.
      topics.value = found.length ? found : [{ id: 0, name: text('tabs.hot') }]
      const [first] = found
      if (first) help.open(first.id)
      return { list: [] }
    },
    keyOf: ({ id }) => id,
  })

  onPageLoad(() => {
    void types.load()
    help.open(0)
  })
  const user = shallowRef(readKitUser())
  // Whoever comes back may have logged in, or wants to know whether there is an answer by now.
  onPageShow(() => {
    user.value = readKitUser()
    void consults.load()
  })

  const isSending = () => isBusy('send')
  const isFormOpen = ref(false)
  // Closing is ignored while a question is being sent, so the typed text stays in view until the
  // outcome is known.
  const isAsking = computed({
    get: () => isFormOpen.value,
    set: (open) => {
      if (open || !isSending()) isFormOpen.value = open
    },
  })
  const chosenType = ref(0)
  const content = ref('')
  const knownTypes = computed(() => {
    const known = types.data.value ?? []
    return known.length ? known : [{ id: 0, name: text('defaultType'), intro: '' }]
  })
  // A choice that is not among the known types falls back to the first. With nothing chosen (0)
  // and the ids 3 and 5 it gives 3, and it follows when the types arrive later.
  const typeId = computed({
    get() {
      const ids = knownTypes.value.map(({ id }) => id)
      return ids.includes(chosenType.value) ? chosenType.value : (ids[0] ?? 0)
    },
    set: (id) => (chosenType.value = id),
  })

  const article = shallowRef<HelpArticle>()

  return reactive({
    greeting: computed(() => {
      const name = textIn(user.value, 'nickname', 'username', 'mobile')
      return text('greeting', { name: maskMobileName(name) || text('guest') })
    }),
    consults: computed(() => consults.data.value ?? []),
    consultsState: consults.state,
    retry: () => ensureLoggedIn(PAGE) && void consults.load(),
    summary: computed(() => {
      const all = consults.data.value ?? []
      const pending = all.filter(({ replied }) => !replied).length
      // Until the first answer is there this stays undefined, so no text claims that there are no
      // questions. Three questions with one replied give a count of 3 and 2 pending.
      return all.length
        ? text('consultSummary', { count: all.length, pending })
        : consults.data.value && text('noProgress')
    }),

    topics,
    help,
    article,
    /** Lists bring no more than a summary. What comes late belongs to the article still open. */
    async open(chosen: HelpArticle) {
      // The summary shows at once and the full text replaces it later. If another article is
      // opened meanwhile, the ids differ and the late reply is dropped, together with its failure
      // toast.
      article.value = chosen
      if (chosen.content) return
      const whole = await fetchHelpArticle(chosen.id).catch(() => undefined)
      if (article.value?.id !== chosen.id) return
      if (whole) article.value = { ...chosen, ...whole }
      else toast(t('common.failed'))
    },

    isAsking,
    types: knownTypes,
    typeId,
    content,
    /** Only members get answers: a guest logs in before anything is typed. */
    ask: () =>
      run('ask', async () => {
        // The load at page start gave a guest an empty list, so the types are fetched again once
        // there is a member.
        if (!types.data.value?.length) void types.load()
        isAsking.value = true
      }),
    isSending,
    send: () =>
      run(
        'send',
        async () => {
          // An empty question ends here with the form still open.
          const question = content.value.trim()
          if (!question) return toast(text('contentRequired'))
          // A refusal throws here, before anything is cleared, so the question stays typed for
          // another try.
          await askSupport(typeId.value, question)
          content.value = ''
          // This writes `isFormOpen` directly because the setter of `isAsking` refuses to close
          // while "send" is busy, which it still is here.
          isFormOpen.value = false
          toast(text('submitSuccess'))
          void consults.load()
        },
        { failed: text('submitFailed') },
      ),

    hotline: appConfig.supportHotline,
    // Where the call can't be started, the number is shown instead so that it can be dialled by
    // hand.
    call: () =>
      void platform()
        .clipboard.callPhone(appConfig.supportHotline)
        .catch(() => toast(appConfig.supportHotline)),
  })
}
