import { buildDateValueRange } from '~/components/form/days'
import { dateRuleKey, type DateRule } from '~/data/dateRules'

/** The rule on its other days. */
function without<Rule extends DateRule>(rule: Rule, taken: readonly string[]): Rule {
  const dates = rule.dates.filter((date) => !taken.includes(date))
  if (dates.length === rule.dates.length) return rule
  const [first = '', last = ''] = [dates[0], dates.at(-1)]
  const isWhole = buildDateValueRange(first, last).length === dates.length
  const mode = first === last ? 'single' : isWhole ? 'range' : 'multi'
  return { ...rule, mode, dates, key: dateRuleKey({ mode, dates }) }
}

/**
 * The rules by their first day, after one was saved: it takes the place of its like, and its days out
 * of those that say the opposite. Days before `from` are over and leave it.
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
  const isOpposite = ({ action }: Rule) => action !== rule.action
  return list
    .filter((each) => each === saved || each.key !== rule.key)
    .map((each) => (each === saved ? rule : isOpposite(each) ? without(each, dates) : each))
    .filter((each) => each.dates.length || !isOpposite(each))
    .sort((one, other) => firstOf(one).localeCompare(firstOf(other)))
}
