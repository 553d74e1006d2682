import { expect, it } from 'vitest'
import { mallHtmlToText } from './html'

it('turns a body of the shop into lines of text', () => {
  const body =
    '<style>p{}</style>&lt;p&gt;Rice &amp;amp; beans&lt;/p&gt;\n\n  <p>5&nbsp;kg<br/>fresh</p>' +
    '<script>alert("<p>")</script><b>now</b>\\n i&lt;3'
  expect(mallHtmlToText(body)).toBe('Rice & beans\n5 kg\nfresh\nnow\ni<3')
})
