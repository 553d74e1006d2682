/*
 * Exports an action table that has no entries.
 */
import type { Actions } from './wire'

export const lessonActions: Actions = {}
