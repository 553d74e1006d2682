/** The ground of the pages about lessons; for `usePageColors`. */
export const lessonColors = { light: '#f4f7f6', dark: '#0f1418' } as const
