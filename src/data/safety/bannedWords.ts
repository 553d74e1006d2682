import { firstText } from '../values'

const BANNED_WORDS = [
  ...['fuck', 'shit', 'bitch', 'nude', 'porn', 'sex', 'kill yourself', 'suicide'],
  ...['赌博', '博彩', '裸聊', '色情', '约炮', '卖淫', '嫖娼', '毒品', '自杀', '杀人'],
  ...['꺼져', '죽어', '자살', '도박', '성매매', '음란', '포르노'],
]

/** The first banned word in what a member wrote, also within longer words; else empty. */
export function findBannedWord(input: unknown): string {
  const texts = (Array.isArray(input) ? input : [input]).map((text) => firstText(text || ''))
  const written = texts.join('\n').toLowerCase()
  return BANNED_WORDS.find((word) => written.includes(word)) ?? ''
}
