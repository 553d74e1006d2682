import { days } from '../../days'
import { registerComments } from '../../reviews'

registerComments('shop', ({ startedAt }) => ({
  ratings: [
    {
      itemId: 5005,
      memberId: 103,
      score: 5,
      content: '图案没掉色，夏天穿了一个月。',
      pictures: ['t-shirt-1', 't-shirt-3'],
      time: startedAt - 4 * days,
    },
    {
      itemId: 5005,
      memberId: 102,
      score: 3,
      content: '생각보다 얇아요. 그림은 예뻐요.',
      time: startedAt - 6 * days,
    },
    {
      itemId: 5005,
      memberId: 104,
      score: 1,
      content: '发错尺码，换了一次才对。',
      anonymous: true,
      time: startedAt - 8 * days,
    },
    {
      itemId: 5016,
      memberId: 101,
      score: 5,
      content: '和妈妈腌的一个味道。',
      pictures: ['kimchi-1'],
      time: startedAt - 16 * days,
    },
    {
      itemId: 5002,
      memberId: 102,
      score: 4,
      content: '세탁하니 더 부드러워졌어요.',
      time: startedAt - 20 * days,
    },
  ],
  comments: [
    {
      itemId: 5005,
      memberId: 101,
      content: '一米六五穿 M 合适吗？',
      reply: '合适，想宽松就选 L。',
      time: startedAt - 5 * days,
    },
    {
      itemId: 5003,
      memberId: 101,
      content: '有没有补充装？',
      time: startedAt - 1 * days,
    },
    {
      itemId: 5005,
      memberId: 104,
      content: '여름 내내 입어도 될까요?',
      time: startedAt - 2 * days,
    },
  ],
}))
