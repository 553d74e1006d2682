import { dateRuleKey, type DateRule } from '~/data/dateRules'

/**
 * The rules by their first day, after one was saved: it takes the place of its like. Days before
 * `from` are over and leave it.
 */
export function arrangeDateRules<Rule extends DateRule>(
  list: readonly Rule[],
  saved: Rule,
  from = '',
): readonly Rule[] {
  const dates = saved.dates.filter((date) => date >= from)
  const mode = saved.mode === 'range' && dates.length === 1 ? 'single' : saved.mode
  const rule = { ...saved, mode, dates, key: dateRuleKey({ mode, dates }) }
  const firstOf = ({ dates: [first = ''] }: Rule) => first
  return list
    .filter((each) => each === saved || each.key !== rule.key)
    .map((each) => (each === saved ? rule : each))
    .sort((one, other) => firstOf(one).localeCompare(firstOf(other)))
}
