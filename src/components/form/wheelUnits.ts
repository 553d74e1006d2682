/*
 * Puts the unit behind the text of a wheel's option, so that 5 on the month wheel reads 5月 in
 * Chinese.
 */
import type { PickerOption } from 'vant/es/picker'
import { wordsOf } from '~/texts/words'

const unit = wordsOf({
  year: ['年', '년'],
  month: ['月', '월'],
  day: ['日', '일'],
  hour: ['点', '시'],
  minute: ['分', '분'],
})

type Unit = Parameters<typeof unit>[0]

/** Says on each wheel what it turns. */
export const withUnit = (wheel: string, option: PickerOption): PickerOption => ({
  ...option,
  text: `${option.text}${unit(wheel as Unit)}`,
})
