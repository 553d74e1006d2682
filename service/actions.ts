/*
 * Joins the action tables of the service's areas into one record, where a handler stands under its
 * full name, such as `member_flea/get_hope_address`. The handlers themselves stay with their
 * areas. A new area needs an import and a spread here to become part of the record.
 */
import { addressActions } from './addresses'
import { communityActions } from './community'
import { documentActions } from './documents'
import { favoriteActions } from './favorites'
import { friendActions } from './friends'
import { inviteActions } from './invites'
import { lessonActions } from './lessons'
import { memberHomeActions } from './memberHome'
import { messageCenterActions } from './messageCenter'
import { produceActions } from './produce'
import { regionActions } from './regions'
import { restaurantActions } from './restaurants'
import { reviewActions } from './reviews'
import { safetyActions } from './safety'
import { shopActions } from './shop'
import { supportActions } from './support'
import { tradeChatActions } from './tradeChat'
import { updateActions } from './update'
import { uploadActions } from './uploads'
import { usedGoodsActions } from './usedGoods'
import type { Actions } from './wire'

/**
 * If two areas defined the same name, the later spread would win without any error, so names have
 * to be unique across them all.
 */
export const actions: Actions = {
  ...addressActions,
  ...communityActions,
  ...documentActions,
  ...favoriteActions,
  ...friendActions,
  ...inviteActions,
  ...lessonActions,
  ...memberHomeActions,
  ...messageCenterActions,
  ...produceActions,
  ...regionActions,
  ...restaurantActions,
  ...reviewActions,
  ...safetyActions,
  ...shopActions,
  ...supportActions,
  ...tradeChatActions,
  ...updateActions,
  ...uploadActions,
  ...usedGoodsActions,
}
