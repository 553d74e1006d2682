/*
 * Pairs for a grid and for who may see something: everyone, signed-in members or administrators.
 */
import type { TextPairs } from '../pairs'

export const grid = {
  grid: ['宫格', '그리드'],
  visibleToAll: ['所有人可见', '모두에게 공개'],
  invisibleToTourists: ['登录后可见', '로그인 후 공개'],
  adminVisible: ['仅管理员可见', '관리자에게만 공개'],
  clickTip: ['已点击', '선택했습니다'],
  clickTipGrid: ['已点击宫格', '그리드를 선택했습니다'],
} satisfies TextPairs
