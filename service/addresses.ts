import type { Actions } from './wire'

export const addressActions: Actions = {}
