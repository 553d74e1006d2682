/*
 * Brings pushes of differing shapes into one `PushNotice` and reads from its payload what the app
 * needs: page, picture, button and id. `normalizePushMessage` comes first; the other readers take
 * the payload it returns. Where several field names can carry the same thing, their order decides
 * which wins.
 */
import { normalizeRoutePath } from '~/common/loginGuard'
import { lessonManagePage } from '~/common/routes'
import { asRecord, isRecord, type LooseRecord } from '~/common/records'
import { mediaRefText, resolveNoticeImageUrl } from '~/data/media'
import { fields, filledIn, firstSet, firstText, numberIn, parseJson } from '~/data/values'
import type { PushMessage } from '~/platform/push'
import { word } from './words'

/** A push as the app deals with it, wherever it came from. */
export interface PushNotice {
  title: string
  content: string
  payload: LooseRecord
}

export function normalizePushMessage(message: PushMessage): PushNotice {
  // The payload can be a record or JSON text. Text that holds no record, such as `null` or `{`,
  // ends as a record without fields, so later readers need no check.
  const sent = firstSet(...fields(message, 'payload', 'payloadJson', 'data'))
  const payload = asRecord(isRecord(sent) ? sent : parseJson(sent))
  return {
    title:
      firstText(
        ...fields(message, 'title', 'push_title'),
        ...fields(payload, 'title', 'push_title'),
      ) || word('notice'),
    content: firstText(
      ...fields(message, 'content', 'body'),
      ...fields(payload, 'content', 'push_content', 'message'),
    ),
    payload,
  }
}

/** The page that a push leads to; the messages tab where it names none. */
export function resolveNoticeRoute(payload: LooseRecord): string {
  const route = firstText(...fields(payload, 'action_url', 'route', 'url', 'path'))
  if (route) return normalizeRoutePath(route)
  const template = firstText(...fields(payload, 'tpl_code', 'tplCode'))
  const postId = numberIn(payload, 'post_id')
  // Without a post id this template falls through to the next rule and opens the guest tab.
  if (template === 'lesson_author_application_new' && postId) {
    return lessonManagePage({ post_id: postId })
  }
  if (template.startsWith('lesson_')) return lessonManagePage({ tab: 'guest' })
  return '/pages/message/message'
}

/**
 * In order of preference: pictures of the push or the item come before faces.
 */
const PICTURES = [
  ...['push_image', 'image', 'item_cover', 'items_image', 'trade_item_cover', 'cover'],
  ...['from_member_avatar', 'from_avatar', 'sender_avatar', 'avatar'],
]

/**
 * Takes the first field that resolves to an address, so an unusable one doesn't hide a good one
 * after it; empty when none does.
 */
export const noticeImage = (payload: LooseRecord): string =>
  fields(payload, ...PICTURES)
    .map((picture) => resolveNoticeImageUrl(mediaRefText(picture)))
    .find(Boolean) ?? ''

/**
 * Empty means no button, and the banner is then drawn lower.
 */
export const noticeButton = (payload: LooseRecord): string =>
  firstText(...fields(payload, 'button_text', 'action_text', 'button_label'))

/**
 * Empty when no id is filled in; repeats are then recognised by title, content and payload.
 */
export const noticeId = (payload: LooseRecord): string =>
  filledIn(payload, 'push_id', 'message_id', 'msg_id', 'id')

/** On one line, and no longer than there is room for. */
export function clipNoticeText(text: string, fallback: string, longest: number): string {
  // Line breaks and runs of blanks become one space, so a text of blanks alone gives way to the
  // fallback.
  const line = text.replace(/\s+/g, ' ').trim() || fallback
  return line.length > longest ? `${line.slice(0, longest - 1)}…` : line
}
