/*
 * Builds the conversations that a world starts with. Times are given in seconds relative to the
 * start, so the talks look equally recent whenever the service is started.
 */
import type { Conversation } from './chat'
import { days, hours, minutes } from './days'

/**
 * Here the time is in seconds; `talk` turns it into the milliseconds of a message.
 */
type Line = readonly [from: string, text: string, time: number]

const talk = (
  id: string,
  [buyer, seller]: readonly [string, string],
  itemId: number,
  readAt: number,
  lines: readonly Line[],
): Conversation => ({
  id,
  buyer,
  seller,
  source: { type: 'personal_trade_item', items_id: itemId },
  messages: lines.map(([from, text, time], index) => ({
    id: index + 1,
    from,
    text,
    time: time * 1000,
  })),
  readAt: { [buyer]: readAt * 1000, [seller]: readAt * 1000 },
})

/** What 小梅 has talked about with her neighbours. */
export const sampleConversations = (start: number): Conversation[] => [
  talk('chat-1', ['u-haneul', 'u-xiaomei'], 1001, start - hours, [
    ['u-haneul', '안녕하세요! 자전거 아직 있나요?', start - 7 * minutes],
    ['u-haneul', '키가 162인데 저한테 맞을까요?', start - 6 * minutes],
  ]),
  talk('chat-2', ['u-xiaomei', 'u-13800001234'], 1002, start - 20 * hours, [
    ['u-xiaomei', '你好，沙发还在吗？想先来看看。', start - 25 * hours],
    ['u-13800001234', '在的，晚上我都在家。', start - 25 * hours + 4 * minutes],
    ['u-xiaomei', '那周四七点半可以吗？', start - 25 * hours + 6 * minutes],
    ['u-13800001234', '可以，到楼下发个消息，我下来接你。', start - 25 * hours + 9 * minutes],
  ]),
  talk('chat-3', ['u-xiaomei', 'u-wang'], 1101, start - 6 * days, [
    ['u-xiaomei', '王师傅，这车能先试驾吗？', start - 7 * days - 2 * hours],
    ['u-wang', '随时来，钥匙在店里，我陪你开一圈。', start - 7 * days - hours],
    ['u-xiaomei', '好，我跟家里商量一下再联系你。', start - 7 * days],
  ]),
]
