import { wordsOf, type Word } from '~/texts/words'

export interface SafetyWords {
  /** The moderators read the Chinese ones, whatever language the member chose in. */
  reasons: readonly Word[]
  blockTitle: Word
  blockText: Word
  blocked: Word
  /** Kept with the block. */
  blockReason: string
  /** What the moderators read of a block, where it tells more than usual. */
  blockNote?: string
}

export const sellerWords: SafetyWords = {
  reasons: [
    ['违法或禁售商品', '불법 또는 판매 금지 상품'],
    ['色情或低俗内容', '음란하거나 저속한 내용'],
    ['欺诈或垃圾广告', '사기 또는 스팸 광고'],
    ['骚扰辱骂', '괴롭힘 또는 욕설'],
  ],
  blockTitle: ['屏蔽用户', '사용자 차단'],
  blockText: [
    '屏蔽后该用户内容会立即从你的信息流中移除，并通知管理员复核。',
    '차단하면 이 사용자의 글이 바로 사라지고, 관리자가 확인해요.',
  ],
  blocked: ['已屏蔽该用户内容', '이 사용자의 글을 숨겼어요'],
  blockReason: 'blocked_used_seller',
}

export const authorWords: SafetyWords = {
  reasons: [
    ['色情或低俗内容', '음란하거나 저속한 내용'],
    ['骚扰辱骂', '괴롭힘 또는 욕설'],
    ['违法或危险内容', '불법이거나 위험한 내용'],
    ['垃圾广告', '스팸 광고'],
  ],
  blockTitle: ['屏蔽作者', '작성자 차단'],
  blockText: [
    '屏蔽后该作者内容会立即从你的信息流中移除，并通知管理员复核。',
    '차단하면 이 작성자의 글이 바로 사라지고, 관리자가 확인해요.',
  ],
  blocked: ['已屏蔽该作者内容', '이 작성자의 글을 숨겼어요'],
  blockReason: 'blocked_community_author',
}

export const safetyWord = wordsOf({
  report: ['举报', '신고'],
  block: ['屏蔽', '차단'],
  reported: [
    '举报已提交，管理员将在24小时内处理',
    '신고를 접수했어요. 관리자가 24시간 안에 확인해요',
  ],
  notSent: ['举报没有发送成功，该内容已为你隐藏', '신고를 보내지 못했어요. 이 글은 숨겨 두었어요'],
  guest: [
    '登录后才能把举报发给管理员，该内容已为你隐藏',
    '신고를 보내려면 로그인해 주세요. 이 글은 숨겨 두었어요',
  ],
})
