import { pickLocalizedText } from '../bilingual'
import { plainSpecText } from '../html'
import { asRecord, fields, firstPresent, firstText, isRecord, textOf } from '../values'

/*
 * The options that a cart or order line was bought with. They come as a text, a list or a record,
 * under many names.
 */

const OLDER_FIELDS = [
  'items_spec',
  'goods_spec',
  'cart_spec',
  'spec_info',
  'spec_text',
  'spec_value',
]
const SPEC_FIELDS = [
  ...OLDER_FIELDS,
  'specValue',
  'spec',
  'options',
  'items_spec_name',
  'spec_name',
  'sku',
  'service',
]

export const pickItemSpec = (line: unknown): unknown =>
  firstPresent(
    ...fields(line, ...SPEC_FIELDS),
    ...fields(asRecord(line).raw, ...OLDER_FIELDS, 'spec', 'options'),
  )

function specParts(spec: unknown): string[] {
  if (Array.isArray(spec)) return spec.flatMap(specParts)
  if (!isRecord(spec)) {
    const lines = textOf(spec).split(/[\r\n]+/)
    return lines.flatMap((line) => plainSpecText(line).split(/[,，;；]/))
  }
  const name = firstText(...fields(spec, 'name', 'spec_name', 'specName', 'label', 'title'))
  const value = firstText(...fields(spec, 'value', 'spec_value', 'specValue', 'text', 'content'))
  if (name && value) return [`${name}：${value}`]
  return Object.entries(spec).flatMap(([field, content]) => {
    const text = textOf(content).trim()
    // Members know colours by their names, not by the ids under which some records keep them.
    return text && !/^\d+$/.test(field) ? `${field}：${text}` : specParts(content)
  })
}

function localizePart(part: string): string {
  const text = plainSpecText(part)
  const [, name, colon = '', value] = /^([^:：]+)([:：])(.+)$/.exec(text) ?? []
  return colon
    ? pickLocalizedText(name) + colon + pickLocalizedText(value)
    : pickLocalizedText(text)
}

/** For members, in their language: "颜色：米白" and "尺码：L". */
export const specTags = (spec: unknown): string[] =>
  [...new Set(specParts(spec).map(localizePart))].filter(
    (part) => part && part !== '[object Object]',
  )

/** The same in one line: "颜色：米白，尺码：L". */
export const formatSpecText = (spec: unknown): string => specTags(spec).join('，')
