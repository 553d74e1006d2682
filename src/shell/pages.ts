import type { Component } from 'vue'

type PageLoader = () => Promise<{ default: Component }>

const files = import.meta.glob<{ default: Component }>('./{account,chat}/*Page.vue')

/** Pages that belong to the shell, not to the app: "account/LoginPage" is "pages/account/login". */
export const shellPages: Readonly<Record<string, PageLoader>> = Object.fromEntries(
  Object.entries(files).map(([file, load]) => [
    file.replace('./', 'pages/').replace('Page.vue', '').toLowerCase(),
    load,
  ]),
)
