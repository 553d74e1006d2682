import type { Actions } from './wire'

export const documentActions: Actions = {}
