/**
 * Computes SHA-256 in plain arithmetic, without waiting for a promise. When the module loads, the
 * primes yield the 64 round constants from their cube roots and the starting state from the square
 * roots of the first eight. The digest then pads the text to blocks of 64 bytes and runs 64 rounds
 * over each, starting from the state that the block before it left.
 */
const isPrime = (number: number): boolean => {
  for (let by = 2; by * by <= number; by++) if (number % by === 0) return false
  return number > 1
}
/**
 * The numbers run to 311, the 64th prime. Each prime makes one round, so another length would
 * change every digest.
 */
const primes = Array.from({ length: 312 }, (_none, number) => number).filter(isPrime)

/** The first 32 bits behind the point. */
const fraction = (number: number): number => ((number % 1) * 2 ** 32) | 0
const constants = primes.map((prime) => fraction(Math.cbrt(prime)))
const firstState = primes.slice(0, 8).map((prime) => fraction(Math.sqrt(prime)))

/** Turned by each of these, and laid over one another. */
const stir = (word: number, ...turns: readonly number[]): number =>
  turns.reduce((sum, by) => sum ^ ((word >>> by) | (word << (32 - by))), 0)

/**
 * The backend knows seller passwords by their SHA-256 alone. Browsers have one of their own, but not
 * for pages that came over plain http.
 */
export function sellerPasswordDigest(password: string): string {
  const bytes = new TextEncoder().encode(password)
  // Leaves room for a marker byte and eight bytes of length: 55 bytes fill 64 exactly, while 56
  // need 65 and so get 128.
  const message = new DataView(new ArrayBuffer(Math.ceil((bytes.length + 9) / 64) * 64))
  bytes.forEach((byte, at) => message.setUint8(at, byte))
  message.setUint8(bytes.length, 0x80)
  message.setUint32(message.byteLength - 4, bytes.length * 8)

  let state = firstState
  for (let start = 0; start < message.byteLength; start += 64) {
    let [a = 0, b = 0, c = 0, d = 0, e = 0, f = 0, g = 0, h = 0] = state
    const words: number[] = []
    const word = (index: number) => words[index] ?? 0
    for (const [index, constant] of constants.entries()) {
      const [early, late] = [word(index - 15), word(index - 2)]
      words[index] =
        index < 16
          ? message.getInt32(start + index * 4)
          : (word(index - 16) +
              (stir(early, 7, 18) ^ (early >>> 3)) +
              word(index - 7) +
              (stir(late, 17, 19) ^ (late >>> 10))) |
            0
      // The sums may pass 32 bits here, which a double still holds exactly; they are cut when the
      // variables are handed on.
      const first = h + stir(e, 6, 11, 25) + ((e & f) ^ (~e & g)) + constant + word(index)
      const second = stir(a, 2, 13, 22) + ((a & b) ^ (a & c) ^ (b & c))
      ;[a, b, c, d, e, f, g, h] = [(first + second) | 0, a, b, c, (d + first) | 0, e, f, g]
    }
    const stirred = [a, b, c, d, e, f, g, h]
    // Makes a new array, so `firstState` stays as it is for the next password.
    state = state.map((each, index) => (each + (stirred[index] ?? 0)) | 0)
  }
  // Without the shift a negative word would be written with a minus sign: -1 has to give
  // "ffffffff".
  return state.map((each) => (each >>> 0).toString(16).padStart(8, '0')).join('')
}
