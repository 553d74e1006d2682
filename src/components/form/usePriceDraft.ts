import { ref } from 'vue'

/** Nine digits, and two behind the point. */
const writable = /^\d{1,9}(\.\d{0,2})?$/

/** The amount that somebody meant: "007.50" is "7.50", "5." is "5"; no digit is no amount. */
export function normalizePriceDraft(text: string): string {
  const [whole = '', ...rest] = text.replace(/[^\d.]/g, '').split('.')
  if (!whole && !rest.length) return ''
  const decimals = rest.join('').slice(0, 2)
  const yuan = whole.replace(/^0+(?=\d)/, '') || '0'
  return decimals ? `${yuan}.${decimals}` : yuan
}

/** What the keypad has typed so far. */
export function usePriceDraft() {
  const priceDraft = ref('')

  function appendPriceDraft(value: string) {
    const draft = priceDraft.value
    const next = draft === '0' && value !== '.' ? value : draft + value
    const longer = next === '.' ? '0.' : next
    if (writable.test(longer)) priceDraft.value = longer
  }

  const deletePriceDraft = () => void (priceDraft.value = priceDraft.value.slice(0, -1))
  const clearPriceDraft = () => void (priceDraft.value = '')

  return {
    priceDraft,
    clearPriceDraft,
    handlePriceKey: (value: string) =>
      value === 'delete' ? deletePriceDraft() : appendPriceDraft(value),
  }
}
