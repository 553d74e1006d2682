import type { Actions } from './wire'

export const favoriteActions: Actions = {}
