/*
 * Picks the ready-made answer that a sample member gives to a chat message. The patterns are tried
 * from top to bottom, so their order decides when a message touches several topics.
 */
import type { Member } from './members'

/** The first topic that a message touches is answered. */
const topics: { asked: RegExp; zh: string; ko: string }[] = [
  {
    asked: /多少|便宜|价|少点|优惠|块钱|얼마|가격|깎|할인|네고|싸게/,
    zh: '这已经是实在价啦。你要是今天能来，再给你少一点。',
    ko: '거의 최저가로 올렸어요. 오늘 가져가시면 조금 빼 드릴게요.',
  },
  {
    asked:
      /哪|地址|自提|来取|去取|见面|几点|什么时候|快递|어디|언제|몇 ?시|직거래|가지러|만나|택배/,
    zh: '晚上六点以后我都在家，来之前发个消息就行，我下楼接你。',
    ko: '저녁 6시 이후면 다 괜찮아요. 출발할 때 말씀해 주시면 집 앞으로 나갈게요.',
  },
  {
    asked: /还在|还有|卖了|卖掉|出了吗|아직|있나요|있어요|있을까요|팔렸/,
    zh: '还在的，昨天刚擦干净，跟照片上一样。',
    ko: '네, 아직 있어요. 사진이랑 똑같이 깨끗해요.',
  },
  {
    asked: /谢|고마|고맙|감사/,
    zh: '不客气，街坊邻居的，有事随时问我。',
    ko: '별말씀을요. 이웃끼리 편하게 물어보세요.',
  },
  {
    asked: /你好|您好|在吗|嗨|早上好|晚上好|안녕|계세요|계신가요|\bhi\b|hello/i,
    zh: '你好呀，我在呢，想了解什么尽管问。',
    ko: '안녕하세요! 궁금한 거 있으면 말씀하세요.',
  },
  {
    asked: /(?:)/,
    zh: '好的，我看一眼，马上回你。',
    ko: '네, 확인해 보고 바로 말씀드릴게요.',
  },
]

/** What a sample member writes back, in the language that they speak. */
export function chatAnswer(member: Member, message: string): string {
  // A greeting that also asks for the price gets the price answer, as that topic stands first. The
  // last pattern matches any text and has to stay last.
  const topic = topics.find(({ asked }) => asked.test(message))
  // One Hangul syllable in the nickname is enough for Korean.
  return topic?.[/[가-힣]/.test(member.nickname) ? 'ko' : 'zh'] ?? ''
}
