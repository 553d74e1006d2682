/*
 * Supplies the shop's sample reviews and questions to the reviews module under the name 'shop'.
 * The rows are written without an item id or a time: the first callback fills those in, from the
 * record key and from startedAt. The second callback turns an asked id into the id of the
 * article's first variant, so the keys below have to be first-variant ids or their rows won't be
 * found.
 */
import { days } from '../../days'
import { registerComments, type Comment, type Rating } from '../../reviews'
import { findGoods } from '../goods'

/**
 * Omit doesn't check its key names against Row. If itemId or time were renamed in Rating or
 * Comment, the new field would become required in the rows here.
 */
type Said<Row> = Omit<Row, 'itemId' | 'time'> & { daysAgo: number }

/**
 * The order of the keys carries no meaning: whole-number keys come out of Object.entries
 * ascending, so 5001 comes before 5009 although 5009 is written first.
 */
const ratings: Readonly<Record<number, readonly Said<Rating>[]>> = {
  5009: [
    { memberId: 104, score: 5, content: '포장이 예뻐서 선물로 딱이에요.', daysAgo: 1 },
    { memberId: 106, score: 4, content: '과자는 맛있는데 상자가 조금 커요.', daysAgo: 1 },
  ],
  5001: [
    {
      memberId: 104,
      score: 5,
      content: '물이 금방 끓어요. 소리도 조용해요.',
      pictures: ['kettle-1'],
      daysAgo: 1,
    },
    { memberId: 103, score: 4, content: '壶口有点窄，手大不好洗。', daysAgo: 2 },
  ],
  5002: [{ memberId: 102, score: 4, content: '세탁하니 더 부드러워졌어요.', daysAgo: 4 }],
  5003: [
    { memberId: 106, score: 5, content: '향이 은은해서 온 가족이 써요.', daysAgo: 2 },
    { memberId: 101, score: 3, content: '洗得干净，就是泡沫少。', daysAgo: 3 },
  ],
  5014: [
    {
      memberId: 103,
      score: 5,
      content: '冬天会结晶，是真蜂蜜。给我妈也买了一罐。',
      pictures: ['honey-1'],
      daysAgo: 3,
    },
    { memberId: 102, score: 5, content: '요거트에 넣어 먹으면 최고예요.', daysAgo: 5 },
  ],
  5004: [{ memberId: 105, score: 4, content: '三口之家正好，煮粥不溢。', daysAgo: 4 }],
  5005: [
    {
      memberId: 103,
      score: 5,
      content: '图案没掉色，夏天穿了一个月。',
      pictures: ['t-shirt-1', 't-shirt-3'],
      daysAgo: 4,
    },
    { memberId: 102, score: 3, content: '생각보다 얇아요. 그림은 예뻐요.', daysAgo: 6 },
    {
      memberId: 104,
      score: 1,
      content: '发错尺码，换了一次才对。',
      anonymous: true,
      daysAgo: 8,
    },
  ],
  5015: [
    { memberId: 104, score: 5, content: '밥에 윤기가 흘러요. 또 살게요.', daysAgo: 6 },
    { memberId: 105, score: 5, content: '早上下单，下午就扛到五楼了，谢谢师傅。', daysAgo: 8 },
  ],
  5006: [{ memberId: 106, score: 4, content: '아이 책상에 놓았는데 눈이 편하대요.', daysAgo: 7 }],
  5016: [
    {
      memberId: 101,
      score: 5,
      content: '和妈妈腌的一个味道。',
      pictures: ['kimchi-1'],
      daysAgo: 9,
    },
    { memberId: 103, score: 4, content: '有点辣，配白粥正好。', daysAgo: 10 },
  ],
  5008: [{ memberId: 106, score: 5, content: '매일 만 보 걷는데 발이 편해요.', daysAgo: 11 }],
  5011: [{ memberId: 101, score: 4, content: '坐火车听了一路，耳朵不疼。', daysAgo: 14 }],
}

/**
 * A row without a reply counts as an open question in the seller's statistics.
 */
const comments: Readonly<Record<number, readonly Said<Comment>[]>> = {
  5001: [
    { memberId: 106, content: '보온도 되나요?', reply: '네, 두 시간 동안 따뜻해요.', daysAgo: 2 },
  ],
  5003: [{ memberId: 101, content: '有没有补充装？', daysAgo: 1 }],
  5005: [
    {
      memberId: 101,
      content: '一米六五穿 M 合适吗？',
      reply: '合适，想宽松就选 L。',
      daysAgo: 5,
    },
    { memberId: 104, content: '여름 내내 입어도 될까요?', daysAgo: 2 },
  ],
  5015: [
    { memberId: 103, content: '是今年的新米吗？', reply: '是，十月刚打的。', daysAgo: 4 },
    { memberId: 106, content: '10킬로 포장도 있나요?', daysAgo: 3 },
  ],
}

registerComments(
  'shop',
  ({ startedAt }) => {
    // Object.entries yields the keys as text, hence Number(id). The first row under 5009 has
    // daysAgo 1, so it gets itemId 5009 and a time one day before startedAt; daysAgo itself is
    // dropped.
    const about = <Row>(said: Readonly<Record<number, readonly Said<Row>[]>>) =>
      Object.entries(said).flatMap(([id, rows]) =>
        rows.map(({ daysAgo, ...row }) => ({
          ...row,
          itemId: Number(id),
          time: startedAt - daysAgo * days,
        })),
      )
    return { ratings: about<Rating>(ratings), comments: about<Comment>(comments) }
  },
  // They speak of the article, whichever variant was bought.
  (world, id) => findGoods(world, id)?.article.variants[0]?.id,
)
