/** What stands around the groups of a number, also brackets and marks that nobody sees. */
const BETWEEN = /[\s\p{Pd}\p{Cf}().·]/gu

/**
 * A phone number as it is dialled at home, in one piece: "01012345678" for "+82 (0)10-1234-5678".
 * Any other text stays as it is, also a day such as "2024-05-20".
 */
export function numberInOnePiece(text: string): string {
  const number = text.normalize('NFKC').replace(BETWEEN, '')
  if (!/^\+?\d{9,15}$/.test(number)) return text
  return number.replace(/^(\+|00)?860?(?=1\d{10}$)/, '').replace(/^(\+|00)?820?(?=1\d{8,9}$)/, '0')
}
