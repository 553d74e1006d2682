import { formatMoney } from '~/common/amount'
import type { Choice } from '~/components/form/choice'
import { joinTexts } from '~/components/listing/texts'
import { localizePlace } from '~/data/bilingual'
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

/** "时薪 · ¥ 80.00" */
export const payText = (lesson: { salaryModeLabel: string; salaryAmount: number }): string =>
  joinTexts(lesson.salaryModeLabel, `¥ ${formatMoney(lesson.salaryAmount)}`)

export const placeText = ({ locationText }: { locationText: string }): string =>
  localizePlace(locationText) || t('lesson.list.noLocation')
