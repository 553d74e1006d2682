/** A text in both languages, Chinese first. A lone text reads the same in both. */
export type TextPair = readonly [zh: string, ko: string] | readonly string[] | string

export interface TextPairs {
  readonly [key: string]: TextPair | TextPairs
}

export interface TextTree {
  readonly [key: string]: string | TextTree
}

/**
 * One language's tree. Both languages come from the same pairs, so that neither can lack a key.
 * A text that exists in one language only is left out of the other when `sparse`.
 */
export function oneLanguage(pairs: TextPairs, language: 0 | 1, sparse = false): TextTree {
  const tree: Record<string, string | TextTree> = {}
  for (const [key, entry] of Object.entries(pairs)) {
    if (typeof entry === 'string') tree[key] = entry
    else if (!Array.isArray(entry)) tree[key] = oneLanguage(entry as TextPairs, language, sparse)
    else if (entry[language] || !sparse) tree[key] = entry[language] ?? ''
  }
  return tree
}
