import { computed, ref, shallowReactive } from 'vue'
import type { LoadState } from '~/common/loader'
import { addressOf, logInFrom } from '~/common/loginGuard'
import { textForGuest, useMemberAction } from '~/common/memberAction'
import { ensureApiKey, hasLoginEnded } from '~/common/memberSession'
import { myContentPage } from '~/common/routes'
import { tellChange } from '~/common/tellChange'
import { isUnanswered } from '~/common/v1Api'
import { notes } from '~/config/signals'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageShow, usePage } from '~/platform/page'
import { takeNote } from '~/platform/store'
import { publishText } from '~/texts/publishText'
import { t } from '~/texts/translate'
import { useForm } from '../form/useForm'
import type { Published, PublishKind } from './publishKind'

const NOTICE_MS = 950
const LEAVE_MS = 500
const MINE = '/pages/ucenter/ucenter'
/** The fields of an address come in any order. */
const partsOf = (url: string) => url.split(/[?&]/).sort().join('&')
const wait = (ms: number) => new Promise((done) => setTimeout(done, ms))

/** Keeps what was typed until it has been published, and is through when the page has gone on. */
export function usePublishForm<Form extends object>(kind: PublishKind<Form>) {
  const page = usePage()
  const { query } = page
  const action = useMemberAction(addressOf(page))

  const edit = query.mode?.toLowerCase() === 'edit' || query.edit === '1' ? kind.edit : undefined
  // A copy: what is typed never ends up in an empty form that the next one begins with.
  const form = shallowReactive({ ...kind.empty(query) }) as Form
  const state = ref<LoadState>(edit ? 'idle' : 'done')
  const successNoticeVisible = ref(false)

  // A trade place that waits is for a new post: an edit would move there.
  if (edit) takeNote(notes.tradePlaceChosen)

  // Once: what the member empties afterwards stays empty.
  let isFilled = Boolean(edit)
  onPageShow(async () => {
    if (isFilled || !kind.fill || !(await ensureApiKey())) return
    isFilled = true
    Object.assign(form, kind.fill(form))
  })

  /** An edit shows no field before it knows what is stored: saved unread, it would wipe it. */
  async function read() {
    if (!edit || state.value === 'loading') return
    state.value = 'loading'
    const stored = await action.run('read', () => edit.read(query), {
      guestText: t('mine.mallLoginRequired'),
    })
    if (stored) Object.assign(form, stored)
    state.value = stored ? 'done' : 'error'
  }
  void read()

  const failing = () => kind.checks(form).filter(({ wrong }) => wrong)
  const rowTexts = () =>
    Object.fromEntries(
      failing()
        .reverse()
        .map(({ row, note, text }) => [row, note ?? text]),
    )

  async function goOn() {
    const { tab, page: nextPage } = kind.after
    if (edit) return page.leave(MINE)
    if (!page.onTop) return
    const { router } = platform()
    const url = nextPage?.(form) ?? tab ?? ''
    const below = router.pageStack().at(-2)
    if (below && partsOf(addressOf(below)) === partsOf(url)) return page.leave()
    // A form that stays open below would publish again.
    await (nextPage ? router.replacePage(url) : router.switchTab(url)).catch(() =>
      router.relaunch(url),
    )
  }

  function tell(published: Published | void) {
    kind.after.tell(published, form)
    if (edit) tellChange('myContentChanged')
  }

  async function send() {
    const published = await kind.send(form).catch((failure: unknown) => {
      // It may be out all the same.
      if (isUnanswered(failure)) tell(undefined)
      throw failure
    })
    tell(published)
    successNoticeVisible.value = true
    await wait(NOTICE_MS + LEAVE_MS)
    await goOn()
    successNoticeVisible.value = false
  }

  /** What is published twice can't always be taken back; saved twice, an edit is the same. */
  const foundAt = () => {
    const mode = kind.after.list
    return { name: t(`mine.myContent.modes.${mode}.title`), page: myContentPage({ mode }) }
  }

  const {
    messages,
    busy,
    submit: submitChecked,
  } = useForm({
    check: rowTexts,
    send: () =>
      action.run('publish', send, {
        guestText: textForGuest(t('mine.mallLoginRequired')),
        foundAt: edit ? undefined : foundAt(),
      }),
  })

  async function submit(event?: Event) {
    if (state.value !== 'done') return read()
    if (busy.value) return
    // Ahead of the checks: photos fail, too, once the login has ended.
    if (hasLoginEnded()) return logInFrom(page)
    const [first] = failing()
    if (first) toast(first.text)
    await submitChecked(event)
  }

  const buttonText = (name: string) =>
    kind.buttonTexts ? t(`${kind.buttonTexts}.${name}`) : publishText(kind.name, `form.${name}`)
  const submitText = computed(() =>
    busy.value ? buttonText('submitting') : (edit?.action?.() ?? buttonText('submit')),
  )
  const title = computed(() => edit?.title())

  return {
    form,
    change: (field: string, value: unknown) => void Object.assign(form, { [field]: value }),
    cards: computed(() => kind.cards(form)),
    state,
    read,
    messages,
    busy,
    submit,
    submitText,
    title,
    successNoticeVisible,
  }
}
