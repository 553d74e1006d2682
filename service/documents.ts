/*
 * Serves the agreement and the privacy text in the caller's language, either as data for a client
 * to show or as a complete web page. Both start as lightly marked text that asHtml converts.
 */
import { agreement, privacy } from './documentTexts'
import { open, text, type Actions, type Lang } from './wire'

function asHtml(written: string): string {
  // The order matters: paragraphs come last and skip lines that start with a tag, so headings and
  // lists are not wrapped again. Two lines "- a" and "- b" become one list with two items.
  return written
    .trim()
    .replace(/^# (.+)$/gm, '<h2>$1</h2>')
    .replace(/(^- .+\n?)+/gm, (list) => `<ul>${list.replace(/^- (.+)\n?/gm, '<li>$1</li>')}</ul>\n`)
    .replace(/^[^<\n].*$/gm, '<p>$&</p>')
}

const page = (lang: Lang, title: string, body: string) => `<!doctype html>
<html lang="${lang}">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<style>
  :root { color-scheme: light dark }
  body { max-width: 40rem; margin: 0 auto; padding: 16px; font: 16px/1.8 system-ui, sans-serif }
  h1 { font-size: 22px } h2 { font-size: 18px }
</style>
</head>
<body><main><h1>${title}</h1>
${body}</main></body>
</html>`

const document = (texts: typeof agreement) =>
  open((call) => {
    const { title, text: written } = texts[call.lang]
    const body = asHtml(written)
    // Any format that is not empty gives the page.
    if (!text(call, 'format')) return { data: { doc_title: title, doc_content: body } }
    return new Response(page(call.lang, title, body), {
      headers: { 'content-type': 'text/html; charset=utf-8' },
    })
  })

export const documentActions: Actions = {
  'document/agreement': document(agreement),
  'document/privacy': document(privacy),
}
