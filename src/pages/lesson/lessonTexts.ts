import { formatMoney } from '~/common/amount'
import type { Choice } from '~/components/form/choice'
import { buildDateValueRange, daysText } from '~/components/form/days'
import { joinTexts } from '~/components/listing/texts'
import { localizePlace } from '~/data/bilingual'
import type { LessonDetail } from '~/data/lessons/post'
import { t } from '~/texts/translate'

const modes = ['hourly', 'perLesson', 'weekly', 'monthly', 'calendar']

/** How lessons are paid for, as the backend calls it. The empty one stands for all. */
export const payModes = (): Choice[] => [
  { key: '', name: t('lesson.list.allModes') },
  ...modes.map((mode) => ({
    key: mode === 'perLesson' ? 'per_lesson' : mode,
    name: t(`lesson.salaryModes.${mode}`),
  })),
]

/** Lessons on chosen days may name no price: that doesn't make them free. */
const amountText = (amount: number): string =>
  amount > 0 ? `¥ ${formatMoney(amount)}` : t('publish.form.priceSheet.negotiable')

/** "时薪 · ¥ 80.00" */
export const payText = (lesson: { salaryModeLabel: string; salaryAmount: number }): string =>
  joinTexts(lesson.salaryModeLabel, amountText(lesson.salaryAmount))

export const placeText = ({ locationText }: { locationText: string }): string =>
  localizePlace(locationText) || t('lesson.list.noLocation')

export const spanText = (start: string, end: string): string => `${start} - ${end}`

type Times = Pick<LessonDetail, 'peakStartTime' | 'peakEndTime' | 'breakStartTime' | 'breakEndTime'>

/** Busy hours and breaks, where both ends are known. */
export const timeLines = (lesson: Times): string[] => {
  const line = (name: string, start: string, end: string) =>
    start && end ? [`${t(`lesson.detail.${name}`)}: ${spanText(start, end)}`] : []
  return [
    ...line('peakTime', lesson.peakStartTime, lesson.peakEndTime),
    ...line('breakTime', lesson.breakStartTime, lesson.breakEndTime),
  ]
}

/** The days of a lesson that is paid by the day, each with what it costs. */
export function ruleLines({ salaryMode, dayRules, salaryAmount }: LessonDetail) {
  if (salaryMode !== 'calendar') return []
  return dayRules.map(({ ruleId, date, dateList, customAmount }) => {
    const [first = date, last = date] = [dateList[0], dateList.at(-1)]
    const isRange = buildDateValueRange(first, last).length === dateList.length
    return {
      id: ruleId,
      days: daysText({ mode: isRange ? 'range' : 'multi', dates: dateList }) || date,
      pay: amountText(customAmount || salaryAmount),
    }
  })
}
