/*
 * An empty action table: nothing is handled through it.
 */
import type { Actions } from './wire'

export const produceActions: Actions = {}
