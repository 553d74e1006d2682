// Whole pages come from outside: each search here looks at a character once, however hostile they are.

/** What stands within the first element of this name; undefined when it is missing or has no end. */
export function contentOf(page: string, element: string): string | undefined {
  const start = new RegExp(`<${element}(?:\\s[^<>]*)?>`, 'i').exec(page)
  if (!start) return undefined
  const rest = page.slice(start.index + start[0].length)
  const end = rest.search(new RegExp(`</${element}\\s*>`, 'i'))
  return end < 0 ? undefined : rest.slice(0, end)
}

/** Every name that HTML has or had. Members also write "<LG 그램>" and "<iPhone 13>". */
const ELEMENTS = [
  'a abbr acronym address applet area article aside audio b base basefont bdi bdo bgsound big blink',
  'blockquote body br button canvas caption center cite code col colgroup data datalist dd del',
  'details dfn dialog dir div dl dt em embed fieldset figcaption figure font footer form frame',
  'frameset h[1-6] head header hgroup hr html i iframe image img input ins isindex kbd keygen label',
  'legend li link listing main map mark marquee math menu menuitem meta meter nav nobr noembed',
  'noframes noscript object ol optgroup option output p param picture plaintext pre progress q rb',
  'rp rt rtc ruby s samp script search section select slot small source span strike strong style',
  'sub summary sup svg table tbody td template textarea tfoot th thead time title tr track tt u ul',
  'var video wbr xml xmp',
  // In formulas, they tell a browser where HTML goes on.
  'mglyph mtext',
]

/** Attributes that often have no "=". "hidden", "loop" and "open" alone aren't here: titles hold them, too. */
const ALONE =
  'async|(?:loop )?(?:autoplay|controls|muted|playsinline)|defer|disabled|noshade|nowrap|scoped'

/**
 * Only an end or an attribute follows the name of a tag: "<S 사이즈>", "<A/S 가능>" and "<Time Loop>" stay.
 * Page frameworks leave marks such as "data-v-1a2b" and "_ngcontent-c1".
 */
export const NAME_END = String.raw`(?=\s*(?:/\s*)?>|\s+(?:[a-z_][\w\s:.-]*=|data-v-|_ng|(?:${ALONE})\b))`

/** The start of an element with one of these names. */
export const startOf = (names: string): string =>
  String.raw`<(?:${names.replaceAll(' ', '|')})${NAME_END}[^<>]*>`

const TAGS = [
  startOf(ELEMENTS.join(' ')),
  // Behind no other name, or "<Small Border Collie>" would go.
  String.raw`<table\s+border\s*>`,
  // Office programs write "<o:p>", "<st1:place>" and "<u1:p>".
  startOf(String.raw`[movwx]:[a-z]\w* st1:\w+ u\d:p`),
  // Under any other name, an end or an attribute in quotes tells a tag.
  String.raw`</[a-z][^<>]*>`,
  String.raw`<[a-z](?=[^<>]*>)[^<>]*=\s*["'][^<>]*>`,
  String.raw`<(?:[?][a-z]|!(?:--|\[|doctype))[^<>]*>`,
]

/** Everything that is markup and not text: "3<5" and "a < b" are none. */
export const TAG = new RegExp(TAGS.join('|'), 'gi')

/** A browser would take "<LG 그램>" for an element, and the "<M" of "S<M<L", and leave them out. */
export const escapeWords = (html: string): string =>
  html.replace(/<([a-z][^<>]*)(>?)/gi, (piece, rest: string, end: string) => {
    // The next "<" can only stand within a tag's attribute.
    const isTag = end ? hasTags(piece) : /=\s*["']/.test(rest)
    return isTag ? piece : `&lt;${rest}${end}`
  })

export const hasTags = (text: string): boolean => text.search(TAG) >= 0
