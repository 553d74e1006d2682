/*
 * Pairs for the list of what one member has published, with an empty text for each tab and a
 * general one.
 */
import type { TextPairs } from '../pairs'

export const usedMemberList = {
  pageTitle: ['会员发布列表', '회원 등록글'],
  memberLabel: ['会员完整列表', '회원 전체 리스트'],
  emptyUsed: ['暂无闲置物品', '중고 상품이 없습니다'],
  emptyCommunity: ['暂无社区帖子', '주변 게시글이 없습니다'],
  empty: ['暂无内容', '내용이 없습니다'],
  viewDetail: ['查看详情', '상세 보기'],
  tabs: {
    used: ['闲置', '중고'],
    community: ['社区', '주변'],
  },
} satisfies TextPairs
