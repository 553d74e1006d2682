import type { Actions } from './wire'

export const supportActions: Actions = {}
