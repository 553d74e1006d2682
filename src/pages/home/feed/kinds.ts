import { kinds, type KindName } from '~/config/kinds'
import { t } from '~/texts/translate'
import type { FeedCard } from './feedCard'

/** The tabs and what each of them shows. In this order the kinds make up the mixed feed. */
export const tabKinds = {
  used: 'usedThing',
  pension: 'restaurant',
  agriculture: 'produce',
  usedCar: 'car',
  realEstate: 'flat',
  lesson: 'lesson',
} as const satisfies Record<string, KindName>

export type FeedKind = keyof typeof tabKinds
export type HomeTab = 'recommend' | FeedKind

export const feedKinds = Object.keys(tabKinds) as FeedKind[]
export const homeTabs: readonly HomeTab[] = ['recommend', ...feedKinds]

/** The kind's name on a card. */
export const getFeedTypeLabel = (kind: FeedKind): string => t(kinds[tabKinds[kind]].textKey)

interface SubFilter {
  choices: readonly { value: string; textKey: string }[]
  matches(card: FeedCard, value: string): boolean
}

const choicesIn = (texts: string, ...values: string[]) =>
  values.map((value) => ({ value, textKey: `${texts}.${value}` }))

/** How a kind can be narrowed down. For used things there are the backend's categories instead. */
export const subFilters: Readonly<Partial<Record<HomeTab, SubFilter>>> = {
  usedCar: {
    choices: choicesIn(
      'publish.form.car.bodyTypes',
      ...['compact', 'midsize', 'large', 'suv', 'rv', 'sports', 'truck'],
    ),
    matches: ({ vehicle }, bodyType) => vehicle?.bodyType === bodyType,
  },
  realEstate: {
    choices: choicesIn('publish.form.estate.tradeKinds', 'sale', 'monthly_rent'),
    matches: ({ estate }, tradeKind) => estate?.tradeKind === tradeKind,
  },
  agriculture: {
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
