import { shownLocale } from '~/texts/locale'

/** What the questions say. It is in Chinese whatever language the screens speak. */
export interface SafetyWords {
  reasons: readonly string[]
  blockTitle: string
  blockText: string
  blocked: string
  /** Kept with the block. */
  blockReason: string
}

export const sellerWords: SafetyWords = {
  reasons: ['违法或禁售商品', '色情或低俗内容', '欺诈或垃圾广告', '骚扰辱骂'],
  blockTitle: '屏蔽用户',
  blockText: '屏蔽后该用户内容会立即从你的信息流中移除，并通知管理员复核。',
  blocked: '已屏蔽该用户内容',
  blockReason: 'blocked_used_seller',
}

export const reportNotSent = (): string =>
  shownLocale.value === 'ko'
    ? '신고를 보내지 못했습니다. 이 글은 숨겨 두었습니다'
    : '举报没有发送成功，该内容已为你隐藏'
