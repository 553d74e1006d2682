/*
 * Supplies the notices a new world starts with, all of them for member 101. Times are counted back
 * from the given start, so ages look the same whenever the service is started. The notice store
 * copies each sample and numbers it by its place in the list: of ten samples the first gets id 10
 * and the last id 1. It doesn't sort them, and the message centre takes the first of a category as
 * its newest, so a new sample has to go in at the place its time calls for.
 */
import { days, hours, minutes } from './days'
import type { KeptNotice } from './notices'

/**
 * The id is left out because the store gives it, continuing the same count for notices that are
 * added later. Time and read state stay, since samples are of different ages and some have been
 * read already.
 */
type Sample = Omit<KeptNotice, 'id'>

/**
 * Shared by the two comments and the like on one post, whose id 13 is also the content id of the
 * like. Notices with the same page remain apart as long as who did it, the title or the preview
 * differs.
 */
const cat =
  '/pages/community/detail/detail?id=13&cafeId=0&postType=normal&identity=local_life' as const
/**
 * Chinese first, Korean second, the order in which titles are spread into the choice of language.
 * As a constant it is a pair of fixed length and not a list of strings, which a title requires.
 * Previews that are a single string are what a member wrote and are shown alike in both languages.
 */
const onCat = ['「谁家的橘猫？」有新评论', '‘谁家的橘猫？’에 새 댓글이 달렸어요'] as const

/** By member, the newest first. */
export const sampleNotices = (start: number): Map<number, Sample[]> =>
  new Map([
    [
      101,
      [
        {
          category: 'interaction',
          by: 104,
          title: onCat,
          preview: '고양이 사료 남는 거 있어요. 필요하시면 드릴게요.',
          url: cat,
          image: 'cat-1',
          content: { identity: 'community_comment', id: 5, authorId: 104 },
          time: start - 3 * hours,
          isRead: false,
        },
        {
          category: 'interaction',
          by: 103,
          title: onCat,
          preview: '好像是二单元老李家的，我晚上去敲门问问。',
          url: cat,
          image: 'cat-1',
          content: { identity: 'community_comment', id: 4, authorId: 103 },
          time: start - 4 * hours,
          isRead: false,
        },
        {
          category: 'interaction',
          by: 102,
          title: ['有人喜欢你发布的内容', '내 글을 좋아하는 이웃이 있어요'],
          preview: '谁家的橘猫？在三号楼下蹲了两天',
          url: cat,
          image: 'cat-2',
          content: { identity: 'local_life', id: 13, authorId: 101 },
          time: start - 4 * hours - 10 * minutes,
          isRead: true,
        },
        {
          category: 'system',
          by: 0,
          title: ['初雪来了，邻居们都在晒照片', '첫눈 사진이 올라오고 있어요'],
          preview: [
            '去社区看看，今天谁家门口最好看',
            '오늘은 어느 골목이 제일 예쁜지 구경해 보세요',
          ],
          url: '/pages/community/community',
          time: start - 5 * hours,
          isRead: false,
        },
        {
          category: 'system',
          by: 102,
          title: ['「公园边的炭火烤肉」的预约', '‘公园边的炭火烤肉’ 예약'],
          preview: [
            '已确认。留好了窗边的小桌，送一碗长寿面。',
            '예약 확정. 창가 자리 맡아 뒀어요. 장수 국수 한 그릇은 선물이에요.',
          ],
          url: '/pages/pension/manage?tab=guest',
          image: 'barbecue-1',
          time: start - 19 * hours,
          isRead: true,
        },
        {
          category: 'system',
          by: 105,
          title: ['「周末学修自行车」的报名', '‘周末学修自行车’ 신청'],
          preview: [
            '已选中。把车推来就行，穿旧衣服。',
            '선정됐어요. 자전거만 끌고 편한 옷으로 오세요.',
          ],
          url: '/pages/lesson/manage?tab=guest',
          time: start - 2 * days,
          isRead: true,
        },
        {
          category: 'interaction',
          by: 103,
          title: [
            '「带车筐的自行车，骑了一年多」有新留言',
            '‘带车筐的自行车，骑了一年多’에 새 댓글이 달렸어요',
          ],
          preview: '后座能坐小孩吗？',
          url: '/pages/home/detail/comments?items_id=1001',
          image: 'bicycle-1',
          action: {
            label: ['查看商品', '상품 보기'],
            url: '/pages/home/detail/detail?id=1001',
          },
          content: { identity: 'item_comment', id: 4, authorId: 103 },
          time: start - 2 * days,
          isRead: true,
        },
        {
          category: 'system',
          by: 102,
          title: ['加入「하늘상점 단골방」的申请', '‘하늘상점 단골방’ 가입 신청'],
          preview: ['已通过，快去和大家打个招呼吧', '승인됐어요. 반갑게 인사해 보세요'],
          url: '/pages/community/group/main?id=33&cafeId=33&postType=cafe&identity=community_cafe',
          image: 'snack-box-1',
          content: { identity: 'community_cafe', id: 33, authorId: 102 },
          time: start - 7 * days,
          isRead: true,
        },
        {
          category: 'interaction',
          by: 105,
          title: ['「延吉美食探店」有新评论', '‘延吉美食探店’에 새 댓글이 달렸어요'],
          preview: '小菜里的桔梗好吃，可以单买。',
          url: '/pages/community/detail/detail?id=24&cafeId=0&postType=normal&identity=local_life',
          content: { identity: 'community_comment', id: 3, authorId: 105 },
          time: start - 11 * days,
          isRead: true,
        },
        {
          category: 'system',
          by: 0,
          title: ['欢迎来到 Kelmo，小梅', '小梅 님, Kelmo에 오신 걸 환영해요'],
          preview: [
            '闲置、聚餐、找人帮忙，先问问街坊邻居。',
            '중고 거래부터 동네 모임까지, 이웃에게 먼저 물어보세요.',
          ],
          url: '',
          time: start - 40 * days,
          isRead: true,
        },
      ],
    ],
  ])
