/*
 * Checks how markup becomes plain text, once for bodies of the shop and once for form fields. Many
 * cases mix real tags with titles in angle brackets, which have to stay.
 */
import { expect, it } from 'vitest'
import { htmlToPlainText, mallHtmlToText } from './html'

it('turns a body of the shop into lines of text', () => {
  const body =
    '<style>p{}</style>&lt;p&gt;Rice &amp;amp; beans&lt;/p&gt;\n\n  <p>5&nbsp;kg<br/>fresh</p>' +
    '<script>alert("<p>")</script><b>now</b>\\n i&lt;3'
  // "&amp;amp;" needs both rounds of decoding to become "&". The written "\n" ends a line like a
  // real one, and "<3" stays since it opens no tag.
  expect(mallHtmlToText(body)).toBe('Rice & beans\n5 kg\nfresh\nnow\ni<3')
})

// A style block goes with its rules even when its end is cut off, while "<Style> 韩版" loses the tag
// alone.
it.each([
  ['<p>一</p><ul><li>新的</li></ul>二&nbsp; 三<br><br / ><br>四', '一\n- 新的\n二 三\n\n四'],
  ['&lt;b&gt;粗&lt;/b&gt; &#x4e00;&mdash;&#20108;', '粗 一-二'],
  ['3<5, a < b > c', '3<5, a < b > c'],
  [
    '<LG 그램 17인치 2022년형>\n<S 사이즈> <Li-ion 배터리> <A/S 가능>',
    '<LG 그램 17인치 2022년형>\n<S 사이즈> <Li-ion 배터리> <A/S 가능>',
  ],
  [
    '<Map of the Soul: 7> BTS 앨범\n<Time Loop> <STYLE NANDA> 원피스\n새것',
    '<Map of the Soul: 7> BTS 앨범\n<Time Loop> <STYLE NANDA> 원피스\n새것',
  ],
  ['<Style> 韩版\n连衣裙 {包邮}', '韩版\n连衣裙 {包邮}'],
  ['新款<style>p{}</style>连衣裙<style>.a > p{color:red}\n.b{fo', '新款 连衣裙'],
  [
    '<p data-v-1a2b>一</p><p _ngcontent-c1>二</p><td nowrap>三<a hidden href=/b>四<u1:p></u1:p>',
    '一\n二\n三 四',
  ],
  ['<video playsinline muted></video>一<video loop muted autoplay></video>二', '一 二'],
  ['<table border><tr><td>表</table> <Small Border Collie>', '表 <Small Border Collie>'],
  [
    '<caption>표</caption><o:p></o:p><button class="x">刷新</button><x-card id="1">卡',
    '표 刷新 卡',
  ],
  [null, ''],
])('puts %j into a form as %j', (html, text) => {
  expect(htmlToPlainText(html)).toBe(text)
})
