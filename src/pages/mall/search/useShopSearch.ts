/*
 * Searches the goods of the mall by a word that was typed, chosen or handed over in the link of
 * the page. Searches go through `runSearch`, which records the word in `asked` and lets
 * `useLatest` hold the goods and the state. Recent words are read from storage on page show, while
 * suggestions replace the built-in ones when the page loads.
 */
import { reactive, ref, shallowRef } from 'vue'
import { useLatest } from '~/common/loader'
import { failureText } from '~/common/records'
import { decodedText } from '~/common/text'
import { useGoodsHearts } from '~/components/goods/useGoodsHearts'
import { fetchGoodsList, fetchMallHome } from '~/data/shop/catalogue/calls'
import { recentWords } from '~/data/recentWords'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'

const words = recentWords('MALL_RECENT_SEARCH')
const MOST_GOODS = 30
const MOST_SUGGESTIONS = 8
const knownWords = ['Padding', 'Shoes', 'Sweatshirt', 'Hoodie', 'Bag', 'Denim']

async function fetchSuggestions(): Promise<string[]> {
  const { categories, products } = await fetchMallHome({ page: 1, limit: MOST_SUGGESTIONS })
  // Categories come first, so they win when the list is cut: five categories and eight goods with
  // different names give the five categories and three goods.
  const names = [...categories.map(({ name }) => name), ...products.map(({ title }) => title)]
  return [...new Set(names)].filter(Boolean).slice(0, MOST_SUGGESTIONS)
}

export function useShopSearch() {
  const page = usePage()
  const keyword = ref('')
  /** What the goods on show were found by; nothing before the first search. */
  const asked = ref<string>()
  const recent = shallowRef<readonly string[]>([])
  const hot = shallowRef(knownWords.map((name) => t(`mall.search.defaultHot${name}`)))

  const { data, state, error, load } = useLatest(
    async (word: string) =>
      (await fetchGoodsList({ page: 1, limit: MOST_GOODS, keyword: word })).products,
  )

  async function runSearch(word: string) {
    keyword.value = word
    // Goods found by another word would be wrong under the new one. Repeating the same word keeps
    // them on show while it loads.
    if (asked.value !== word) data.value = undefined
    asked.value = word
    const found = await load(word)
    // An empty list is still an answer and passes without a toast.
    if (!found && state.value === 'error') {
      toast(failureText(error.value, 'message') || t('mall.channel.loadFailed'))
    }
  }

  onPageLoad((query) => {
    // Without any suggestions, or when the call fails, the built-in words stay.
    void fetchSuggestions().then(
      (found) => found.length && (hot.value = found),
      () => {},
    )
    const word = decodedText(query.keyword ?? '').trim()
    if (word) void runSearch(word)
  })
  onPageShow(() => {
    recent.value = words.read()
  })

  return reactive({
    keyword,
    asked,
    goods: data,
    state,
    recent,
    hot,
    hearts: useGoodsHearts((edit) => {
      if (data.value) data.value = [...edit(data.value)]
    }, '/pages/mall/search/search'),

    async submitKeyword(input: string) {
      const word = input.trim()
      if (!word) return toast(t('mall.search.enterKeyword'))
      // Stored before the search runs, so the word is kept even if the search fails. A word from
      // the link skips this step.
      recent.value = words.add(word)
      await runSearch(word)
    },
    // Repeats the last word searched for, not what stands in the field by now.
    again: () => runSearch(asked.value ?? ''),
    clearRecent() {
      words.clear()
      recent.value = []
    },
    shuffleHot() {
      hot.value = [...hot.value].reverse()
    },
    goBack: () => page.leave('/pages/mall/mall'),
  })
}
