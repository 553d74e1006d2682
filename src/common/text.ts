/** Percent-decoded; the text itself when it doesn't decode. */
export function decodedText(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/**
 * Without the marks that nobody sees: phones copy numbers with them, and pages put them between
 * letters. Emoji keep what joins them.
 */
export const withoutMarks = (text: string): string =>
  text.replace(/[\u00AD\u200B\u200E\u200F\u202A-\u202E\u2060-\u206F\uFEFF]/g, '')
