import type { Actions } from './wire'

export const friendActions: Actions = {}
