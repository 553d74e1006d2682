import { formatPensionPrice, localizedText } from '~/components/listing/texts'

/** What a table costs at least; here nothing is left to talks. */
export const priceText = (price: number): string =>
  formatPensionPrice(price, localizedText('0元起', '0원부터'))
