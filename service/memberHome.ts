import type { Actions } from './wire'

export const memberHomeActions: Actions = {}
