import { wordsOf } from '~/texts/words'

/** What the module's own catalog section lacks. */
export const word = wordsOf({
  hello: ['还没有聊过，先打个招呼吧', '아직 나눈 대화가 없어요. 먼저 인사를 건네 보세요'],
  loginFirst: ['登录后就可以聊天', '로그인하면 대화할 수 있어요'],
  notSent: ['没有发出去，点这里重发', '보내지 못했어요. 눌러서 다시 보내기'],
  message: ['消息', '메시지'],
  placeholder: ['说点什么…', '메시지를 입력해 주세요'],
})
