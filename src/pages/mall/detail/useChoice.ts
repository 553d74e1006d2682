/*
 * Keeps the options, price and quantity that stand on the sheet and derives the rest from them and
 * the loaded goods. Each change of `goods` refills options and price from the answer. `choose` and
 * the `quantity` setter write from then on, and `check` has the last word before anything is
 * bought. The derived values stay undefined until goods are there, so the returned object turns
 * them into 0 or empty text.
 */
import { computed, reactive, ref, shallowRef, watch, type Ref } from 'vue'
import type { MallGoodsDetail } from '~/data/shop/goods/detail'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import {
  chosenImage,
  chosenItemsId,
  chosenStock,
  chosenSku,
  openGroup,
  type Chosen,
} from './choice'

/** Which form of the article the member wants, and how many of it. */
export function useChoice(goods: Readonly<Ref<MallGoodsDetail | undefined>>) {
  const chosen = shallowRef<Chosen>({})
  const price = ref(0)
  const quantity = ref(1)

  watch(goods, (loaded) => {
    chosen.value = loaded?.selectedOptionMap ?? {}
    price.value = loaded?.price ?? 0
  })

  // Binds one of the pure readers to the current goods and options. The result recomputes when
  // either is replaced.
  const of = <Value>(read: (goods: MallGoodsDetail, chosen: Chosen) => Value) =>
    computed(() => goods.value && read(goods.value, chosen.value))
  const itemsId = of(chosenItemsId)
  const stock = of(chosenStock)
  const image = of(chosenImage)
  const missing = of(openGroup)

  return reactive({
    chosen,
    price,
    /** 0 for options that aren't sold together. */
    itemsId: computed(() => itemsId.value ?? 0),
    stock: computed(() => stock.value ?? 0),
    image: computed(() => image.value || goods.value?.images[0] || ''),
    quantity: computed({
      get: () => quantity.value,
      set(wanted) {
        // A stock of 0 or an unknown one sets no upper limit here. With 5 in stock, 8 becomes 5,
        // 3.7 becomes 3, and NaN, 0 or -2 become 1.
        const most = stock.value || Infinity
        quantity.value = Math.min(most, Math.max(1, Math.trunc(wanted) || 1))
      },
    }),
    isUnsold: computed(() => !missing.value && itemsId.value === 0),
    isWhole: computed(() => !missing.value && Boolean(itemsId.value)),
    summary: computed(() => {
      const groups = goods.value?.optionGroups ?? []
      const names = groups.map(
        ({ id, name, values }) =>
          values.find((value) => value.id === chosen.value[id])?.name ||
          t('mall.detail.optionSuffix', { name }),
      )
      return names.join(' / ') || t('mall.detail.defaultOption')
    }),

    choose(group: string, value: string) {
      if (!goods.value) return
      // A new object is needed: `chosen` is a shallowRef and would not notice a changed key.
      chosen.value = { ...chosen.value, [group]: value }
      // Reads the options just written. A combination without a price of its own keeps the one
      // shown before.
      price.value = chosenSku(goods.value, chosen.value)?.price || price.value
      if (stock.value && quantity.value > stock.value) quantity.value = stock.value
    },

    /** Whether it can be bought like this; says what is in the way. */
    check(): boolean {
      // An open group comes first because its name can be told; only a full choice can turn out to
      // be unsold.
      if (missing.value) {
        toast(t('mall.detail.optionRequired', { name: missing.value.name }))
        return false
      }
      if (!itemsId.value) toast(t('mall.detail.optionEmpty'))
      return Boolean(itemsId.value)
    },
  })
}

export type Choice = ReturnType<typeof useChoice>
