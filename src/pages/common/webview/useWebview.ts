import { computed, ref } from 'vue'
import {
  defaultDocumentTitle,
  fetchDocument,
  isSiteDocumentUrl,
  wrapDocumentHtml,
} from '~/common/documents'
import { useLatest } from '~/common/loader'
import { decodedText } from '~/common/text'
import { applyPageBackgroundTheme, useDarkMode } from '~/common/theme'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  failed: ['内容加载失败', '내용을 불러오지 못했어요'],
  openOutside: ['用浏览器打开', '브라우저에서 열기'],
})

/** What a page in the frame may do: its own work, but never lead the app away. */
const rights = [
  'allow-scripts allow-forms allow-modals allow-downloads',
  'allow-popups allow-popups-to-escape-sandbox allow-top-navigation-to-custom-protocols',
]

/** Links come from notices and banners too: a script or a file must not open in the app's name. */
function isWebAddress(text: string): boolean {
  try {
    return /^https?:\/\//i.test(text) && Boolean(new URL(text))
  } catch {
    return false
  }
}

/** A page from the app's own host would find the member's login in the same store. */
const frameRights = (address: string): string => {
  const home = platform().device.runtime().pageOrigin
  const isOwn = home && new URL(home).hostname === new URL(address).hostname
  return [...rights, ...(isOwn ? [] : ['allow-same-origin'])].join(' ')
}

/** Whose page it is stands at the end of its host, and the bar cuts a long title there. */
const titleOf = (host: string) => host.replace(/^.+(?=.{20}$)/, '…')

/** Shows an address: a document of our own as text in the app's colours, any other in a frame. */
export function useWebview() {
  const { bars } = usePage()
  const url = ref('')
  const documentMode = ref(false)
  const isDarkMode = useDarkMode()
  const { data, state, load } = useLatest(fetchDocument)
  const isBlank = computed(() => data.value?.html === '<p></p>')

  const host = computed(() => (url.value ? new URL(url.value).host : ''))

  async function loadDocument(title: string) {
    const document = await load(url.value)
    if (document?.title) bars.setTitle(title || document.title)
  }

  onPageLoad((query) => {
    const address = decodedText(query.url ?? '')
    const title = query.title === undefined ? t('mall.pages.webview') : decodedText(query.title)
    if (!isWebAddress(address)) {
      bars.setTitle(title)
      return toast(t('mall.webview.noUrl'))
    }
    url.value = address
    documentMode.value = isSiteDocumentUrl(address)
    bars.setTitle(
      title || (documentMode.value ? defaultDocumentTitle(address) : titleOf(host.value)),
    )
    if (documentMode.value) void loadDocument(title)
  })

  onPageShow(() => {
    applyPageBackgroundTheme(isDarkMode.value, { lightColor: '#FFFFFF', darkColor: '#0F1115' })
  })

  return {
    url,
    host,
    frameRights: computed(() => frameRights(url.value)),
    openOutside: () => platform().clipboard.openLink(url.value),
    documentMode,
    loading: computed(() => state.value === 'loading'),
    errorText: computed(() => (state.value === 'error' || isBlank.value ? word('failed') : '')),
    documentHtml: computed(() =>
      data.value ? wrapDocumentHtml(data.value.html, isDarkMode.value) : '',
    ),
  }
}
