/** What the publish button of the home tab offers, in the order of its panel. */
export const homePublishMenu = {
  titleKey: 'publish.fab.title',
  subtitleKey: 'publish.fab.subtitle',
  kinds: [
    {
      type: 'pension',
      labelKey: 'publish.fab.pensionTitle',
      subtitleKey: 'publish.fab.pensionSubtitle',
      badgeKey: 'publish.fab.pensionBadge',
      icon: 'shop',
      featured: true,
      path: '/pages/publish/pension/form',
    },
    {
      type: 'tutoring',
      labelKey: 'publish.types.tutoring',
      icon: 'calendar',
      path: '/pages/publish/tutoring/form',
    },
    {
      type: 'agriculture',
      labelKey: 'publish.types.agriculture',
      icon: 'shop',
      path: '/pages/publish/agriculture/form',
    },
    {
      type: 'realEstate',
      labelKey: 'publish.types.realEstate',
      icon: 'home',
      path: '/pages/publish/realEstate/form',
    },
    {
      type: 'usedCar',
      labelKey: 'publish.types.usedCar',
      icon: 'medal',
      path: '/pages/publish/usedCar/form',
    },
  ],
  main: { labelKey: 'publish.types.main', path: '/pages/publish/main/form' },
} as const

const digit = (label: string) => ({ label, value: label, type: 'digit' }) as const

/** The keypad for prices, row by row. */
export const priceKeys = [
  ...['1', '2', '3', '4', '5', '6', '7', '8', '9', '.', '0'].map(digit),
  { label: 'DEL', value: 'delete', type: 'action' },
] as const
