import type { Actions } from './wire'

export const uploadActions: Actions = {}
