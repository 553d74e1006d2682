import type { Actions } from './wire'

export const safetyActions: Actions = {}
