import type { Actions } from '../wire'

export const communityActions: Actions = {}
