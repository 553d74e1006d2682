/*
 * Pairs for the community screens; a `count` of 12 turns `memberCount` into '成员 12'.
 */
import type { TextPairs } from '../pairs'

export const community = {
  title: ['社区', '주변'],
  browseGroups: ['看看同城群', '동네 카페 둘러보기'],
  memberCount: ['成员 {count}', '멤버 {count}'],
  tabs: {
    topic: ['话题', '이야기'],
    hot: ['热门', '인기'],
    food: ['美食', '맛집'],
    question: ['问答', '질문'],
    news: ['新鲜事', '소식'],
  },
} satisfies TextPairs
