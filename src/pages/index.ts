import type { Component } from 'vue'
import Home from './home/index.vue'

type PageLoader = () => Promise<{ default: Component }>

// Pages are named like their routes; what begins with a capital is a part of a page.
const files = import.meta.glob<{ default: Component }>(['./**/[a-z]*.vue', '!./home/index.vue'])

/** Every page of the app by its route, loaded when it opens. The one where most starts lead is there. */
export const appPages: Readonly<Record<string, PageLoader>> = {
  'pages/home/index': async () => ({ default: Home }),
  ...Object.fromEntries(
    Object.entries(files).map(([file, load]) => [
      file.replace('./', 'pages/').replace('.vue', ''),
      load,
    ]),
  ),
}
