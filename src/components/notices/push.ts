import { hasMemberSession } from '~/common/memberSession'
import { openNoticeRoute } from '~/common/openNoticeRoute'
import { ensureAndroidPushChannel, PUSH_CHANNEL } from '~/common/pushClient'
import {
  currentMessageBadgeCount,
  refreshMessageBadgeCount,
  setMessageBadgeCount,
} from '~/data/messages/summary'
import { textIn } from '~/data/values'
import { perPhone, platform } from '~/platform/current'
import { logger } from '~/platform/log'
import type { PushMessage } from '~/platform/push'
import { showInAppNotice } from './banner'
import { normalizePushMessage, noticeId, resolveNoticeRoute, type PushNotice } from './pushNotice'

/** Phones can deliver the same push twice in a row. */
const REPEAT_MS = 1500

const last = perPhone(() => ({ id: '', time: -Infinity }))

function isDuplicatePushMessage({ title, content, payload }: PushNotice): boolean {
  const known = last()
  const id = noticeId(payload) || `${title}|${content}|${JSON.stringify(payload).slice(0, 240)}`
  const now = Date.now()
  if (id === known.id && now - known.time < REPEAT_MS) return true
  Object.assign(known, { id, time: now })
  return false
}

function countOneMore() {
  setMessageBadgeCount(currentMessageBadgeCount() + 1)
  // The push can be quicker than the backend's own count.
  setTimeout(() => void refreshMessageBadgeCount({ force: true }), 500)
}

/** A push that comes while the app runs stays in the phone's list of notices all the same. */
async function notifyLocally({ title, content, payload }: PushNotice) {
  const { push } = platform()
  if (!push.notifyLocally) return
  try {
    const { channelId, soundName: sound } = PUSH_CHANNEL
    await push.notifyLocally({
      title,
      content,
      payload: { ...payload, __local_notice: true },
      category: 'IM',
      ...((await ensureAndroidPushChannel()) && { channelId, sound }),
    })
  } catch (failure) {
    logger.error('[push] create local notification failed', failure)
  }
}

/** A push has come, or the member has tapped a notice of the phone: then it opens its page. */
export async function handlePushMessage(
  message: PushMessage,
  { openDirectly = false } = {},
): Promise<void> {
  const notice = normalizePushMessage(message)
  const { payload } = notice
  const { pushType } = platform().chat
  if (pushType && textIn(payload, 'type').toLowerCase() === pushType.toLowerCase()) return

  const open = () => openNoticeRoute(resolveNoticeRoute(payload))
  // Counted when it came.
  if (payload.__local_notice) return openDirectly ? open() : undefined
  // Nothing unbinds the phone from a member who has logged out: what comes is theirs alone.
  if (!hasMemberSession()) return openDirectly ? open() : undefined
  if (!openDirectly && isDuplicatePushMessage(notice)) return undefined

  countOneMore()
  if (openDirectly) return open()
  void notifyLocally(notice)
  showInAppNotice(notice)
  return undefined
}
