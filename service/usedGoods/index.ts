import type { Actions } from '../wire'

export const usedGoodsActions: Actions = {}
