import { createBusyGuard } from '~/common/loader'
import { readCurrentUser, readMemberInfo } from '~/common/member'
import { useMemberAction } from '~/common/memberAction'
import { hasMemberSession } from '~/common/memberSession'
import { asRecord, failureText } from '~/common/records'
import { isAuthError } from '~/common/v1Api'
import { fetchChatUser, prepareTradeChat } from '~/data/tradeChat'
import { fields, firstText, toNumber } from '~/data/values'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageUnload, usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import {
  normalizeSellerDisplayName,
  normalizeTradeChatForItem,
  tradeChatUrl,
  type TradeChat,
  type TradeItem,
} from './tradeChat'

const getCurrentMemberId = (): number =>
  toNumber(
    firstText(...fields(readMemberInfo(), 'member_id', 'memberId', 'userid', 'userId', 'id')),
  )

const getCurrentUniUid = (): string => readCurrentUser()?.uid ?? ''

const isOwnTradeItem = ({ seller: { memberId, uniUid } }: TradeItem): boolean =>
  (memberId > 0 && memberId === getCurrentMemberId()) ||
  (uniUid !== '' && uniUid === getCurrentUniUid())

/** While a runner has the thing, nobody can write to its seller. */
function pickupChatBlockedMessage({ pickup }: TradeItem): string {
  if (!pickup?.enabled || pickup.chatAllowed) return ''
  return t(
    `usedDetail.pickup.${pickup.status === 'picking' ? 'chatBlockedPicking' : 'chatBlocked'}`,
  )
}

/** The message may have been put into other words by now; the backend's own text can't. */
const isAboutOwnItem = (failure: unknown): boolean =>
  [failureText(failure, 'message'), asRecord(asRecord(asRecord(failure).payload).data).error].some(
    (text) => /自己|self/i.test(String(text ?? '')),
  )

/** Asks the account bridge for the seller's user at the chat service. What it can't tell stays. */
async function ensureSellerTradeChatFromCloud(
  { seller }: TradeItem,
  chat: TradeChat,
): Promise<TradeChat> {
  const { sellerMemberId: memberId, sellerName, sellerAvatar } = chat
  const user = await fetchChatUser({ memberId, nickname: sellerName, avatar: sellerAvatar })
  if (!user) return chat
  const names = [seller.name, user.name].map(normalizeSellerDisplayName)
  return {
    ...chat,
    sellerUid: user.uid,
    sellerName: names.find(Boolean) ?? sellerName,
    sellerAvatar: user.avatar || sellerAvatar,
  }
}

async function prepare(item: TradeItem): Promise<TradeChat> {
  const { id: itemsId, commonId: itemsCommonId, saleScene } = item
  const buyerUniUid = getCurrentUniUid()
  const chat = await prepareTradeChat({ itemsId, itemsCommonId, saleScene, buyerUniUid })
  return normalizeTradeChatForItem(chat, item)
}

export interface TradeChatOptions {
  /** Where a login comes back to. */
  pageUrl: () => string
  /**
   * The account bridge knows the seller's user at the chat service better than the backend. It can be
   * asked for every chat, or only where the backend names none.
   */
  bridge?: 'always' | 'missing'
}

/** The bridge also knows sellers for whom the backend can't open a chat. */
async function findSeller(item: TradeItem, bridge: TradeChatOptions['bridge']): Promise<TradeChat> {
  try {
    const chat = await prepare(item)
    if (bridge === 'missing' && chat.sellerUid) return chat
    return await ensureSellerTradeChatFromCloud(item, chat).catch(() => chat)
  } catch (failure) {
    if (isAuthError(failure) || isAboutOwnItem(failure)) throw failure
    const known = normalizeTradeChatForItem({}, item)
    const chat = await ensureSellerTradeChatFromCloud(item, known).catch(() => undefined)
    if (!chat?.sellerUid) throw failure
    return chat
  }
}

/** Opens the chat with the seller of the item that the page shows. */
export function useTradeChat(
  shownItem: () => TradeItem | undefined,
  { pageUrl, bridge = 'always' }: TradeChatOptions,
) {
  const page = usePage()
  const { feedback, router } = platform()
  const { run } = useMemberAction(pageUrl)
  const prefetches = createBusyGuard()
  /** By item, for as long as the page lives. */
  const chats = new Map<number, TradeChat>()
  let indicated = false

  function indicate(isBusy: boolean) {
    if (indicated === isBusy) return
    indicated = isBusy
    if (isBusy) feedback.showLoading(t('usedDetail.toolbar.chatPreparing'))
    else feedback.hideLoading()
  }
  onPageUnload(() => indicate(false))

  function keep(item: TradeItem, chat: TradeChat) {
    if (chat.sellerUid) chats.set(item.id, chat)
  }

  async function navigateTradeChat(item: TradeItem, chat: TradeChat) {
    if (!chat.sellerUid) return toast(t('usedDetail.toolbar.chatTargetMissing'))
    await router
      .openPage(tradeChatUrl(item, chat))
      .catch(() => toast(t('usedDetail.toolbar.chatOpenFailed')))
  }

  function onFailure(failure: unknown) {
    if (isAuthError(failure)) throw failure
    const message = failureText(failure, 'message', 'errMsg').trim()
    const ms = message.includes('自己') ? 1200 : 2000
    toast(message || t('usedDetail.toolbar.chatOpenFailed'), { ms })
  }

  async function open(item: TradeItem) {
    if (isOwnTradeItem(item)) return toast(t('usedDetail.toolbar.chatSelfBlocked'), { ms: 1200 })
    const refusal = pickupChatBlockedMessage(item)
    if (refusal) return toast(refusal, { ms: 1800 })

    const known = chats.get(item.id)
    if (known) return navigateTradeChat(item, known)
    // Somebody who has gone on to something else is not called back.
    const isWaitedFor = () => page.onTop && shownItem()?.id === item.id
    indicate(true)
    try {
      const chat = await findSeller(item, bridge)
      keep(item, chat)
      indicate(false)
      if (isWaitedFor()) await navigateTradeChat(item, chat)
    } catch (failure) {
      indicate(false)
      if (isWaitedFor()) onFailure(failure)
    }
  }

  return {
    async openTradeChat() {
      const item = shownItem()
      if (item && item.id > 0) await run('chat', () => open(item))
    },

    /** Prepares the chat before anybody asks for it. */
    async prefetchTradeChat() {
      const item = shownItem()
      if (!item || item.id <= 0 || chats.has(item.id)) return
      if (!hasMemberSession() || isOwnTradeItem(item)) return
      await prefetches.run(item.id, async () => {
        const chat = await prepare(item).catch(() => undefined)
        if (chat) keep(item, chat)
      })
    },
  }
}
