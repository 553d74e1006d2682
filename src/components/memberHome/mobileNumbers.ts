/** Alone, or with the country's prefix; in one piece, or in groups of three, five and three. */
const MOBILE = /(^|\D)(?:(\+?86)[-\s]?)?(1\d\d)[-\s]?\d{5}[-\s]?(\d{3})(?!\d)/g

/** Members put their numbers into their names: "小王 13800001234" shows as "小王 138*****234". */
export const maskMobileNumbers = (name: string): string =>
  name.replace(
    MOBILE,
    (_number, before: string, country: string | undefined, start: string, end: string) =>
      `${before}${country ? `${country} ` : ''}${start}*****${end}`,
  )
