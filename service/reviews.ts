import type { Actions } from './wire'

export const reviewActions: Actions = {}
