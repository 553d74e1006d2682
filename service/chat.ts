import type { CloudMethod } from './cloud'

export const chatMethods: Readonly<Record<string, CloudMethod>> = {}
