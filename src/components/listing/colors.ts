/** The ground of the pages about restaurants, produce, lessons and cars; for `usePageColors`. */
export const listingColors = { light: '#f4f7f5', dark: '#090d10' } as const
