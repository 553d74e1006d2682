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
import type { PageBars } from '~/platform/bars'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow } from '~/platform/page'
import { t, translateText } from '~/texts/translate'

/** Shows an address: a document of our own as text in the app's colours, any other in a frame. */
export function useWebview() {
  const url = ref('')
  const documentMode = ref(false)
  const isDarkMode = useDarkMode()
  const { data, state, load } = useLatest(fetchDocument)
  const isBlank = computed(() => data.value?.html === '<p></p>')

  async function loadDocument(title: string, bars: PageBars | undefined) {
    const document = await load(url.value)
    if (document?.title) bars?.setTitle(title || document.title)
  }

  onPageLoad((query) => {
    const address = decodedText(query.url ?? '')
    const title = query.title === undefined ? t('mall.pages.webview') : decodedText(query.title)
    const bars = platform().bars.topPage()
    bars?.setTitle(title || defaultDocumentTitle(address))
    // Links come from notices and banners too: a script or a file must not open in the app's name.
    if (!/^https?:\/\//i.test(address)) return toast(translateText('mall.webview.noUrl'))
    url.value = address
    documentMode.value = isSiteDocumentUrl(address)
    if (documentMode.value) void loadDocument(title, bars)
  })

  onPageShow(() => {
    applyPageBackgroundTheme(isDarkMode.value, { lightColor: '#FFFFFF', darkColor: '#0F1115' })
  })

  return {
    url,
    documentMode,
    isDarkMode,
    loading: computed(() => state.value === 'loading'),
    errorText: computed(() => (state.value === 'error' || isBlank.value ? '内容加载失败' : '')),
    documentHtml: computed(() =>
      data.value ? wrapDocumentHtml(data.value.html, isDarkMode.value) : '',
    ),
  }
}
