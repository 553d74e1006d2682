/*
 * Turns the notes of an update, which may be a text, a list or a record by language, into either
 * HTML or plain lines. Several field names are tried in a fixed order, first all of them for HTML
 * and only then for lines.
 */
import { escapeHtml, unescapeText } from '~/common/documents'
import { hasTags } from '~/common/markup'
import { isRecord } from '~/common/records'
import type { WgtUpdateInfo } from '~/common/update/offer'
import { valuesInLanguage } from '~/common/wgtUpdate'

/** What is new, as text or as HTML. */
export interface ReleaseNotes {
  /**
   * At most one of the two is filled: with HTML there are no lines.
   */
  html: string
  lines: readonly string[]
}

/** A text or a list of them. */
function pickLocalizedNotes(value: unknown): string | readonly unknown[] {
  const isFilled = (each: unknown) =>
    Array.isArray(each) ? each.length > 0 : typeof each === 'string' && each.trim() !== ''
  // Blank texts and empty lists are passed over for the next language. If none is filled, the
  // result is an empty text.
  const notes = isRecord(value) ? valuesInLanguage(value).find(isFilled) : value
  return Array.isArray(notes) ? notes : String(notes ?? '')
}

const cleaned = (notes: readonly unknown[]) =>
  notes.map((note) => unescapeText(note).trim()).filter(Boolean)

function changelogLines(value: unknown): string[] {
  const notes = pickLocalizedNotes(value)
  if (typeof notes !== 'string') return cleaned(notes)
  // Entities are resolved before the check for tags, so escaped markup counts as HTML as well.
  const text = unescapeText(notes)
  if (hasTags(text)) return []
  // "- 一\n二；三" becomes 一, 二 and 三: breaks and both kinds of semicolon split, and a leading bullet
  // is cut off.
  return text
    .split(/\r?\n|[;；]/)
    .map((line) => line.trim().replace(/^[-*•]\s*/, ''))
    .filter(Boolean)
}

/** Empty for plain text. Scripts and styles never pass `RichText`. */
function buildChangelogHtml(value: unknown): string {
  const notes = pickLocalizedNotes(value)
  if (typeof notes === 'string') {
    const text = unescapeText(notes).trim()
    return hasTags(text) ? text : ''
  }
  const items = cleaned(notes)
  if (!items.some(hasTags)) return ''
  // One item with tags makes the whole list HTML, so the plain ones must be escaped: 1 < 2 becomes
  // 1 &lt; 2.
  const rows = items.map((item) => `<li>${hasTags(item) ? item : escapeHtml(item)}</li>`)
  return `<ul>${rows.join('')}</ul>`
}

const fields = ['changelog', 'releaseNotes', 'notes', 'contents', 'content']

/** Servers name their notes differently. HTML counts wherever it stands. */
export function releaseNotes(update: WgtUpdateInfo | undefined): ReleaseNotes {
  const candidates = fields.map((field) => update?.[field])
  const html = candidates.map(buildChangelogHtml).find(Boolean) ?? ''
  const lines = html ? [] : candidates.map(changelogLines).find((found) => found.length)
  return { html, lines: lines ?? [] }
}
