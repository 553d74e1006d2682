// Whole pages come from outside: each search here looks at a character once, however hostile they are.

/** What stands within the first element of this name; undefined when it is missing or has no end. */
export function contentOf(page: string, element: string): string | undefined {
  const start = new RegExp(`<${element}(?:\\s[^<>]*)?>`, 'i').exec(page)
  if (!start) return undefined
  const rest = page.slice(start.index + start[0].length)
  const end = rest.search(new RegExp(`</${element}\\s*>`, 'i'))
  return end < 0 ? undefined : rest.slice(0, end)
}

export const hasTags = (text: string): boolean => /<\/?[a-z][^<>]*>/i.test(text)
