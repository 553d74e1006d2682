/*
 * Builds the publish menus of two tabs from the kinds table, and the keys for entering a price.
 * Each menu entry spreads offer() first, so that the keys written after it replace the kind's own
 * text or icon.
 */
import { kinds, type KindName } from './kinds'

/**
 * Generic in the name, so that the type of an entry keeps its exact kind. offer('car') gives the
 * label "publish.types.usedCar" and the path "/pages/publish/usedCar/form".
 */
const offer = <Name extends KindName>(name: Name) => ({
  type: name,
  labelKey: kinds[name].textKey,
  icon: kinds[name].icon,
  path: kinds[name].form,
})

/** What the publish button of the home tab offers, in the order of its panel. */
export const homePublishMenu = {
  titleKey: 'publish.fab.title',
  subtitleKey: 'publish.fab.subtitle',
  kinds: [
    {
      ...offer('restaurant'),
      labelKey: 'publish.fab.pensionTitle',
      subtitleKey: 'publish.fab.pensionSubtitle',
      badgeKey: 'publish.fab.pensionBadge',
      featured: true,
    },
    { ...offer('lesson'), labelKey: 'publish.types.tutoring' },
    offer('produce'),
    offer('flat'),
    offer('car'),
  ],
  main: { labelKey: 'publish.types.main', path: kinds.usedThing.form },
} as const

/** The same for the community tab. */
export const communityPublishMenu = {
  titleKey: 'communityPublish.fab.title',
  subtitleKey: 'communityPublish.fab.subtitle',
  kinds: [
    {
      ...offer('meeting'),
      labelKey: 'communityPublish.types.groupCreate',
      subtitleKey: 'communityPublish.descriptions.groupCreate',
    },
    {
      ...offer('cafe'),
      labelKey: 'communityPublish.types.cafePost',
      subtitleKey: 'communityPublish.descriptions.cafePost',
      icon: 'chat',
    },
  ],
  main: { labelKey: 'communityPublish.types.postMain', path: kinds.lifePost.form },
} as const

/**
 * Label and value are the same text. The decimal point goes through here too, so a "digit" key
 * isn't always a number.
 */
const digit = (label: string) => ({ label, value: label, type: 'digit' }) as const

/** The keypad for prices, row by row. */
export const priceKeys = [
  ...['1', '2', '3', '4', '5', '6', '7', '8', '9', '.', '0'].map(digit),
  { label: 'DEL', value: 'delete', type: 'action' },
] as const
