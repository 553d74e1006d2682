import { translateText } from '~/texts/translate'
import type { FeedCard } from './feedCard'

/** What neighbours offer each other. In this order the kinds make up the mixed feed. */
export const feedKinds = [
  'used',
  'pension',
  'agriculture',
  'usedCar',
  'realEstate',
  'lesson',
] as const
export type FeedKind = (typeof feedKinds)[number]

export type HomeTab = 'recommend' | FeedKind

export const homeTabs: readonly HomeTab[] = ['recommend', ...feedKinds]

/** The kind's name on a card. */
export const kindTextKeys: Readonly<Record<FeedKind, string>> = {
  used: 'homeUI.tags.used',
  usedCar: 'publish.types.usedCar',
  realEstate: 'publish.types.realEstate',
  pension: 'publish.types.pension',
  agriculture: 'publish.types.agriculture',
  lesson: 'homeUI.feedTypes.lesson',
}

export const getFeedTypeLabel = (kind: FeedKind): string => translateText(kindTextKeys[kind])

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
