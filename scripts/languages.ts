import { runnerImport, type Plugin } from 'vite'

const virtual = /^\0?virtual:messages\/(.+)$/

/**
 * Reads the texts beside the entry, which then finds them there. Which language is wanted, only the
 * browser knows.
 */
const readAhead = (files: Readonly<Record<string, string>>): string => `
  try {
    const language = localStorage.getItem('kelmo:CURRENT_LANG') ?? navigator.language
    const script = document.createElement('script')
    script.type = 'module'
    script.src = ${JSON.stringify(files)}[/^"?ko/i.test(language) ? 'ko' : 'zh-Hans']
    document.head.append(script)
  } catch {}`

const readTexts = () =>
  runnerImport<typeof import('../src/texts/messages')>('./src/texts/messages.ts')

/** Gives each language a file of its own, so that a start waits for one of them only. */
export function languages(): Plugin {
  let texts: ReturnType<typeof readTexts> | undefined
  let company = ''
  return {
    name: 'languages',
    configResolved({ env }) {
      company = env.VITE_COMPANY ?? ''
    },
    watchChange() {
      texts = undefined
    },
    resolveId: { filter: { id: virtual }, handler: (id) => `\0${id}` },
    load: {
      filter: { id: virtual },
      async handler(id) {
        texts ??= readTexts()
        const { module, dependencies } = await texts
        for (const file of dependencies) this.addWatchFile(file)
        const [messages, team] = id.endsWith('/ko')
          ? [module.koMessages, 'Kelmo 팀']
          : [module.zhHansMessages, 'Kelmo团队']
        const json = JSON.stringify(messages, (_key, value: unknown) =>
          typeof value === 'string' ? value.replaceAll('{company}', company || team) : value,
        )
        // A text is parsed several times faster than the same record as code.
        return `export default JSON.parse(${JSON.stringify(json)})`
      },
    },
    transformIndexHtml: {
      order: 'post',
      handler(_html, { bundle }) {
        const files = Object.values(bundle ?? {}).flatMap((file) => {
          const [, language] =
            virtual.exec((file.type === 'chunk' && file.facadeModuleId) || '') ?? []
          return language ? [[language, `/${file.fileName}`]] : []
        })
        if (!files.length) return []
        const children = readAhead(Object.fromEntries(files))
        return [{ tag: 'script', children, injectTo: 'head' }]
      },
    },
  }
}
