/*
 * Registers sample comments and ratings for a few used goods as soon as it is imported, which is
 * why the import needs no names.
 */
import { days, hours, minutes } from '../../days'
import { registerComments } from '../../reviews'

// Times count back from the start of the world, so a comment is as many minutes or days old at
// every start. The item ids have to be those of sample goods, since they are the only link between
// a comment and its thing.
registerComments('used goods', ({ startedAt }) => ({
  comments: [
    {
      itemId: 1002,
      memberId: 101,
      content: '沙发长度是多少？我家客厅只有两米二。',
      time: startedAt - 9 * minutes,
    },
    {
      itemId: 1002,
      memberId: 102,
      content: '커버만 따로 세탁할 수 있나요?',
      reply: '可以，拉链在背面，机洗就行。',
      time: startedAt - 8 * minutes,
    },
    {
      itemId: 1002,
      memberId: 105,
      content: '我有小货车，谁买了可以找我帮忙拉。',
      time: startedAt - 4 * minutes,
    },
    {
      itemId: 1001,
      memberId: 103,
      content: '后座能坐小孩吗？',
      reply: '能，载重二十五公斤以内。',
      time: startedAt - 2 * days,
    },
    {
      itemId: 1101,
      memberId: 104,
      content: '시운전 가능할까요? 주말에 연길 갑니다.',
      time: startedAt - 10 * minutes,
    },
    { itemId: 1201, memberId: 101, content: '请问顶楼有没有漏水？', time: startedAt - 2 * hours },
  ],
  ratings: [
    {
      itemId: 1002,
      memberId: 105,
      score: 5,
      content: '在他家买过茶几，跟说的一样，人也爽快。',
      time: startedAt - 40 * days,
      pictures: ['living-room-2'],
    },
    {
      itemId: 1002,
      memberId: 102,
      score: 4,
      content: '약속 시간을 잘 지켜 주셨어요. 살짝 긁힌 자국은 있었습니다.',
      time: startedAt - 65 * days,
    },
    {
      itemId: 1002,
      memberId: 101,
      score: 2,
      content: '东西可以，就是等了两个小时。',
      time: startedAt - 90 * days,
    },
  ],
}))
