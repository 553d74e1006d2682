import type { Actions } from '../wire'

export const shopActions: Actions = {}
