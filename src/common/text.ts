/** Percent-decoded; the text itself when it doesn't decode. */
export function decodedText(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
