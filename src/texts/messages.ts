/*
 * Completes the Korean and Chinese catalogs with the chat texts by a recursive merge that leaves
 * its inputs unchanged.
 */
import { koCatalog, zhHansCatalog } from './catalogs'
import { oneLanguage, type TextTree } from './pairs'
import { im } from './sections/im'

/**
 * Arrays are objects too, so they are ruled out here and count as whole values, not as groups.
 */
const isTree = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/**
 * Copies one level deep; groups further down are still shared with the source.
 */
const copy = (value: unknown): unknown =>
  Array.isArray(value) ? [...value] : isTree(value) ? { ...value } : value

/** A new tree in which the override wins for every text it holds. */
function mergeMessages(base: unknown, override: unknown): unknown {
  // Arrays are never merged item by item: an override array replaces the base, and a base array
  // outlasts an override of another kind.
  if (Array.isArray(base) || Array.isArray(override)) {
    return Array.isArray(override) ? [...override] : Array.isArray(base) ? [...base] : []
  }
  if (!isTree(base)) return copy(override)
  // An override that is no tree, such as undefined, leaves the base texts standing.
  if (!isTree(override)) return { ...base }
  const merged: Record<string, unknown> = { ...base }
  for (const [key, value] of Object.entries(override)) {
    const known = merged[key]
    // Two groups merge key by key; in other cases the override's value goes in as it is. The
    // catalogs have no `im` section, so the chat texts enter as one whole branch.
    merged[key] = isTree(known) && isTree(value) ? mergeMessages(known, value) : value
  }
  return merged
}

/** The catalogs with the chat module's texts. */
export const koMessages = mergeMessages(koCatalog, { im: oneLanguage(im, 1, true) }) as TextTree
/**
 * Sparse, so a chat text without a Chinese half has no key here. An empty text in its place would
 * make `t` show nothing instead of falling back to the key.
 */
export const zhHansMessages = mergeMessages(zhHansCatalog, {
  im: oneLanguage(im, 0, true),
}) as TextTree
