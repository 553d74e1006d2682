import { wordsOf } from '~/texts/words'

/** What the form says of its own. */
export const word = wordsOf({
  missing: ['还没有填', '아직 비어 있어요'],
  noNumber: ['这里请只写数字', '숫자로만 적어 주세요'],
  over: ['这一天已经过了', '이미 지난 날이에요'],
  agency: ['代', '대'],
  banned: ['内容包含违规词，请修改后再发布', '쓸 수 없는 말이 있어요. 고친 뒤 등록해 주세요'],
  bannedWord: ['请把“{word}”换个说法', '‘{word}’ 대신 다른 말을 써 주세요'],
})
