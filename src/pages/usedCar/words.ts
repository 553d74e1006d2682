/*
 * Wording for a seller's cars, each in Chinese, then Korean.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  deleteConfirm: ['确定删除这条二手车信息吗？', '이 중고차 정보를 삭제할까요?'],
  stop: ['下架', '판매중지'],
  cancelReserved: ['取消预约', '예약취소'],
})
