import { nextTick } from 'vue'
import { toast } from '~/platform/feedback'
import { shownWord } from '~/texts/words'

/**
 * Before something is booked: loads it anew, and says so when it is no longer what the member has
 * seen. `seen` reads from the page what is booked, and for how much.
 */
export async function lookAgain(
  reload: () => Promise<unknown>,
  seen: () => unknown,
): Promise<'same' | 'changed' | 'unknown'> {
  const before = JSON.stringify(seen())
  if (!(await reload())) return 'unknown'
  // The form follows what was loaded.
  await nextTick()
  return JSON.stringify(seen()) === before ? 'same' : 'changed'
}

export const sayChanged = () =>
  toast(
    shownWord([
      '内容或价格刚刚变了，看一看再提交吧',
      '방금 내용이나 가격이 바뀌었어요. 확인하고 다시 보내 주세요',
    ]),
  )
