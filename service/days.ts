export const minutes = 60
export const hours = 60 * minutes
export const days = 24 * hours

/** YYYY-MM-DD hh:mm in local time. */
export const timeText = (seconds: number) =>
  new Date(seconds * 1000).toLocaleString('sv').slice(0, 16)

/** YYYY-MM-DD in local time. */
export const dayText = (seconds: number) => new Date(seconds * 1000).toLocaleDateString('sv')
