/*
 * Produce wording in pairs, Chinese first and Korean second.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  deleteConfirm: ['确定删除这条农产品信息吗？', '이 농산물 정보를 삭제할까요?'],
  available: ['销售中', '판매중'],
  paused: ['已下架', '판매중지'],
  completed: ['已完成', '완료'],
})
