/** What holds on some days: whether guests may come, how many can learn. */
export interface DateRule {
  /** Tells a rule apart from the others of its form; a new one takes the place of its like. */
  key: string
  mode: 'single' | 'range' | 'multi'
  /** The first one first. */
  dates: readonly string[]
  note: string
  /** A restaurant's rule says whether guests may come; a lesson's doesn't. */
  action?: 'open' | 'block'
}

export const dateRuleKey = ({ mode, dates }: Pick<DateRule, 'mode' | 'dates'>): string =>
  [mode, ...dates].join('_')

export const emptyDateRule: DateRule = { key: '', mode: 'single', dates: [], note: '' }
