/*
 * Gives the messages for sharing or copying a link, each in Chinese and Korean.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  title: ['分享给朋友', '친구에게 공유하기'],
  copied: ['链接已复制', '링크를 복사했어요'],
  copiedInstead: [
    '这里不能直接分享，链接已复制',
    '여기서는 바로 공유할 수 없어서 링크를 복사했어요',
  ],
  notCopied: ['没有复制成功，请再试一次', '복사하지 못했어요. 다시 시도해 주세요'],
})
