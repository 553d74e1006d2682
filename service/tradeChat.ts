import type { Actions } from './wire'

export const tradeChatActions: Actions = {}
