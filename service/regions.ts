import type { Actions } from './wire'

export const regionActions: Actions = {}
