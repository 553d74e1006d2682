import createPurifier from 'dompurify'
import { escapeWords } from '~/common/markup'

const TEXT = 'b strong i em u s del ins mark small sub sup code span a br'
const BLOCKS = 'p div h1 h2 h3 h4 h5 h6 blockquote pre hr ul ol li dl dt dd img figure figcaption'
const SECTIONS = 'article aside footer header main nav section center'
const TABLES = 'table caption colgroup col thead tbody tfoot tr th td'

const ATTRIBUTES = 'href src alt title width height colspan rowspan align valign start style'

/** What a text may say of its looks. Nothing here can leave the text's own box or load anything. */
const STYLES = [
  ...['color', 'background-color', 'font-size', 'font-style', 'font-weight', 'line-height'],
  ...['text-align', 'text-decoration', 'text-indent', 'vertical-align', 'word-break'],
  ...['width', 'max-width', 'height', 'margin', 'padding', 'border', 'border-collapse'],
]

/** Only web addresses, and what stands relative to the page. */
function isWebAddress(address: string): boolean {
  try {
    return /^https?:$/.test(new URL(address, 'https://page.example').protocol)
  } catch {
    return false
  }
}

function cleanStyle(text: string): string {
  const { style } = document.createElement('span')
  style.cssText = text
  return STYLES.map((name) => [name, style.getPropertyValue(name)] as const)
    .filter(([, value]) => value && !/url\(|image|initial/i.test(value))
    .map(([name, value]) => `${name}:${value}`)
    .join(';')
}

const purifier = createPurifier(window)

purifier.addHook('uponSanitizeAttribute', (_element, attribute) => {
  const { attrName, attrValue } = attribute
  if (attrName === 'style') attribute.attrValue = cleanStyle(attrValue)
  if (attrName === 'href' || attrName === 'src') attribute.keepAttr = isWebAddress(attrValue)
})

purifier.addHook('afterSanitizeAttributes', (element) => {
  if (element.hasAttribute('href')) {
    element.setAttribute('target', '_blank')
    element.setAttribute('rel', 'noopener noreferrer')
  }
})

/** HTML from outside, with nothing left in it but text, its form, pictures and links. */
export const cleanHtml = (html: string): DocumentFragment =>
  purifier.sanitize(escapeWords(html), {
    ALLOWED_TAGS: ['#text', ...[TEXT, BLOCKS, SECTIONS, TABLES].join(' ').split(' ')],
    ALLOWED_ATTR: ATTRIBUTES.split(' '),
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
    RETURN_DOM_FRAGMENT: true,
  }) ?? new DocumentFragment()
