/*
 * Follows a document from its address to the title and body that are shown: which addresses count
 * as the site's own, how they are asked for, and how the answer is unescaped and parsed. The last
 * test runs the whole way through the test service.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import {
  fetchDocument,
  isSiteDocumentUrl,
  parseDocumentResponse,
  stripDocumentFormatParam,
  unescapeText,
} from './documents'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

const root = 'https://api.kelmo.example/v1/document'

// Case doesn't matter in host or path. Plain http passes for the test host but not for the api
// host, and a site address inside another one's query counts for nothing.
test.each([
  [`${root}/privacy?format=html`, true],
  ['HTTPS://API.Kelmo.example/V1/Document', true],
  ['http://kelmo.test/v1/document/privacy', true],
  ['http://api.kelmo.example/v1/document/privacy', false],
  ['https://api.kelmo.example/v1/documents', false],
  ['https://other.example/?x=https://api.kelmo.example/v1/document/', false],
])('%s is a document of ours: %s', (address, expected) => {
  expect(isSiteDocumentUrl(address)).toBe(expected)
})

// Only the values html and page are taken out, in any case; json stays. No lone question mark may
// remain.
test.each([
  ['?format=html', ''],
  ['?format=html&lang=ko', '?lang=ko'],
  ['?lang=ko&format=PAGE', '?lang=ko'],
  ['?a=1&format=html&b=2', '?a=1&b=2'],
  ['?format=json', '?format=json'],
])('the address %s is asked for as %s', (query, expected) => {
  expect(stripDocumentFormatParam(root + query)).toBe(root + expected)
})

// String.raw keeps the backslashes, so these are escapes still to be read. Text escaped twice is
// read down to the sign: "&amp;lt;" gives "<". A name that every object inherits is no entity, and
// a number beyond the last code point stays as written.
test.each([
  [undefined, ''],
  [String.raw`\u003cp class=\"a\"\u003e`, '<p class="a">'],
  [String.raw`say "hi"\r\n\r\nbye`, 'say "hi"\n\nbye'],
  ['a\tb' + String.raw`\r\nc\/d\u4e2d`, 'a\tb\nc/d中'],
  [
    '&amp;lt;b&#62; &#x4e2d;&hellip;&constructor; &#9999999999;',
    '<b> 中…&constructor; &#9999999999;',
  ],
])('%s reads %j', (text, expected) => {
  expect(unescapeText(text)).toBe(expected)
})

const record = { doc_title: '隐私', doc_content: '<p>x</p>' }

// The record may come as an object, as text or inside two envelopes. In plain text an empty line
// parts paragraphs and a single break becomes a br, while in a page the main element wins over the
// rest of the body.
test.each([
  ['a record', { code: 0, data: record }, '隐私', '<p>x</p>'],
  ['a record as text', { data: JSON.stringify(record) }, '隐私', '<p>x</p>'],
  ['two envelopes', JSON.stringify({ data: { data: record } }), '隐私', '<p>x</p>'],
  ['plain text', 'a\r\n\r\nb\nc<3', '隐私政策条款', '<p>a</p><p>b<br/>c&lt;3</p>'],
  ['a script', { content: 'a<script src="x">b</script ><i>c</i>' }, '隐私政策条款', 'a<i>c</i>'],
  ['a page', '<html><title>T</title><body><main>m</main>b</body></html>', 'T', 'm'],
  ['a bare page', '<HTML lang="ko"><body class="x">b</body>', '隐私政策条款', 'b'],
  ['broken JSON', '{"data":', '隐私政策条款', '<p>{&quot;data&quot;:</p>'],
  ['nothing', { data: null }, '隐私政策条款', '<p></p>'],
])('%s becomes a title and a body', (_kind, body, title, html) => {
  expect(parseDocumentResponse(body, `${root}/privacy`)).toEqual({ title, html })
})

test('a document is loaded from the service, and a refusal says its status', async () => {
  const address = 'http://kelmo.test/v1/document/privacy?format=html'
  const { title, html } = await fetchDocument(address)
  expect(title).toContain('隐私')
  expect(html).toContain('<p>')
  // Set up after the first fetch, which would otherwise take this answer.
  phone.service.next({ action: 'document/privacy', status: 503 })
  await expect(fetchDocument(address)).rejects.toThrow('HTTP 503')
})
