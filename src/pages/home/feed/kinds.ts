import { kinds, type KindName } from '~/config/kinds'
import { carCodes, estateCodes } from '~/config/usedCodes'
import { t } from '~/texts/translate'
import type { FeedCard } from './feedCard'

/** What neighbours offer each other. In this order the kinds make up the mixed feed. */
export const feedKinds = [
  'usedThing',
  'restaurant',
  'produce',
  'car',
  'flat',
  'lesson',
] as const satisfies readonly KindName[]
export type FeedKind = (typeof feedKinds)[number]

export type HomeTab = 'recommend' | FeedKind

export const homeTabs: readonly HomeTab[] = ['recommend', ...feedKinds]

/** On a tab and on a card. */
export const getFeedTypeLabel = (tab: HomeTab): string =>
  t(tab === 'recommend' ? 'homeUI.tabs.recommend' : kinds[tab].textKey)

interface SubFilter {
  choices: readonly { value: string; textKey: string }[]
  matches(card: FeedCard, value: string): boolean
}

const choicesIn = (texts: string, ...values: string[]) =>
  values.map((value) => ({ value, textKey: `${texts}.${value}` }))

/** How a kind can be narrowed down. For used things there are the backend's categories instead. */
export const subFilters: Readonly<Partial<Record<HomeTab, SubFilter>>> = {
  car: {
    choices: choicesIn('publish.form.car.bodyTypes', ...carCodes.bodyTypes),
    matches: ({ vehicle }, bodyType) => vehicle?.bodyType === bodyType,
  },
  flat: {
    choices: choicesIn('publish.form.estate.tradeKinds', ...estateCodes.tradeKinds),
    matches: ({ estate }, tradeKind) => estate?.tradeKind === tradeKind,
  },
  produce: {
    choices: choicesIn('agriculture.common', 'pickup', 'delivery'),
    matches: (card, way) => Boolean(way === 'pickup' ? card.pickupEnabled : card.deliveryEnabled),
  },
  lesson: {
    choices: [
      ...choicesIn('lesson.salaryModes', 'hourly'),
      { value: 'per_lesson', textKey: 'lesson.salaryModes.perLesson' },
      ...choicesIn('lesson.salaryModes', 'weekly', 'monthly', 'calendar'),
    ],
    matches: ({ salaryMode }, mode) => salaryMode === mode,
  },
}
