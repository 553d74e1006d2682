/*
 * Tests the logic behind the rows that hold lists: drafts in `useEntries`, the order of date
 * rules, and the messages for products, dishes and menus. No component is drawn, and only the
 * first test makes a platform, to read its toasts from `seen`. The tests of rules put the saved
 * rule into the list as the very object they also pass on its own, because `arrangeDateRules`
 * recognises it by identity.
 */
import { expect, test } from 'vitest'
import { shallowRef } from 'vue'
import { createTestPlatform } from '../../../../tests/support/platform'
import { buildDateValueRange } from '~/components/form/days'
import { emptyProduct } from '~/data/produce/publish'
import { noPicture } from '~/data/publishMedia'
import { emptyMenu, emptySubMenu } from '~/data/restaurants/publish'
import { arrangeDateRules } from './dateRules'
import { wrongDish, wrongMenu } from './menus'
import { wrongProduct } from './products'
import { useEntries } from './useEntries'

test('an entry is changed where it stands, and after a reset it is another one', () => {
  const { seen } = createTestPlatform()
  const [pear, apple] = [{ name: '苹果梨' }, { name: '红苹果' }]
  const products = shallowRef<readonly { name: string }[]>([pear, apple])
  const { open, draft, save, reset, remove, isOpen } = useEntries(products, {
    start: () => ({ name: '' }),
    wrong: ({ name }) => (name ? '' : '请填写名称'),
  })
  const names = () => products.value.map(({ name }) => name)

  open(pear)
  draft.value.name = ''
  save()
  expect([isOpen.value, seen]).toEqual([true, ['toast 请填写名称']])
  draft.value.name = '南果梨'
  // The list keeps the old name until `save`, so the draft can't be the entry itself.
  expect(names()).toEqual(['苹果梨', '红苹果'])
  save()
  expect([isOpen.value, names()]).toEqual([false, ['南果梨', '红苹果']])

  open(apple)
  // A reset starts a new entry in the place of the old one. The object `apple` is then no longer
  // in the list, so removing it later takes nothing away and 李子 stays.
  reset()
  draft.value.name = '李子'
  save()
  remove(apple)
  expect(names()).toEqual(['南果梨', '李子'])
})

/**
 * No `action` is set, so these rules count as alike and none takes days from another. The key of a
 * saved rule doesn't matter, as it is made anew from mode and dates.
 */
const rule = (key: string, mode: 'single' | 'range' | 'multi', ...dates: string[]) => ({
  key,
  mode,
  dates,
  note: '',
})
/**
 * The key must be the one that `dateRuleKey` makes for this day, or the first two cases would keep
 * both rules.
 */
const blocked = rule('single_2027-01-05', 'single', '2027-01-05')

test.each([
  {
    case: 'a day that is added again replaces what was stored for it',
    saved: rule('', 'single', '2027-01-05'),
    left: [['2027-01-05']],
  },
  {
    case: 'a range of one day is that day',
    saved: rule('', 'range', '2027-01-05'),
    left: [['2027-01-05']],
  },
  {
    case: 'a range stands beside a day that it covers, in the order of the first days',
    saved: rule('', 'range', '2027-01-04', '2027-01-05'),
    left: [['2027-01-04', '2027-01-05'], ['2027-01-05']],
  },
  {
    case: 'days that are over leave it where they have no meaning',
    saved: rule('', 'range', '2026-12-31', '2027-01-01', '2027-01-02'),
    from: '2027-01-01',
    left: [['2027-01-01', '2027-01-02'], ['2027-01-05']],
  },
])('$case', ({ saved, from, left }) => {
  const rules = arrangeDateRules([blocked, saved], saved, from)
  expect(rules.map(({ dates }) => dates)).toEqual(left)
})

test('no day is open and closed at once: the rule that was saved last holds, and its like stay', () => {
  // Works for days of two digits only, as no zero is put in front.
  const days = (first: number, last: number) =>
    buildDateValueRange(`2027-01-${first}`, `2027-01-${last}`)
  const open = { ...rule('', 'range', ...days(10, 24)), action: 'open' as const, note: '午市' }
  const feast = { ...open, dates: days(12, 13), note: '有冷面' }
  const closed = { ...rule('', 'multi', '2027-01-12', '2027-01-20'), action: 'block' as const }
  // The open range of 15 days loses the 12th and 20th: 13 are left with gaps, hence "multi". The
  // feast keeps only the 13th and becomes "single". The first days 10, 12 and 13 give the order.
  const rules = arrangeDateRules([open, feast, closed], closed)
  expect(rules.map(({ action, mode, dates, note }) => [action, mode, dates.length, note])).toEqual([
    ['open', 'multi', 13, '午市'],
    ['block', 'multi', 2, ''],
    ['open', 'single', 1, '有冷面'],
  ])
  // Covers both closed days, so that rule has none left and drops out.
  const again = { ...open, dates: days(12, 20) }
  expect(arrangeDateRules([...rules, again], again)).not.toContainEqual(
    expect.objectContaining({ action: 'block' }),
  )
})

const picture = { fileId: 'a.jpg', url: '', isUploading: false }
const sending = { ...picture, isUploading: true }
const product = { ...emptyProduct(), itemName: '苹果梨', price: '5', unitText: '斤' }
/**
 * A dish at '0' is complete because its price is only tested for being empty, while a menu needs a
 * number above 0.
 */
const dish = { ...emptySubMenu(), itemName: '冷面', price: '0', picture }
const menu = { ...emptyMenu(), menuName: '双人餐', price: '96', picture }

test.each([
  ['a product without a picture', () => wrongProduct(product), ''],
  [
    'a product whose picture is on its way',
    () => wrongProduct({ ...product, picture: sending }),
    '等待上传',
  ],
  ['a product for nothing', () => wrongProduct({ ...product, price: '0.00' }), '单价'],
  ['a dish for nothing', () => wrongDish(dish), ''],
  ['a dish without a price', () => wrongDish({ ...dish, price: '' }), '展示金额'],
  ['a menu for nothing', () => wrongMenu({ ...menu, price: '0' }), '金额'],
  ['a menu without a picture', () => wrongMenu({ ...menu, picture: noPicture }), '请上传'],
  ['a menu whose picture is on its way', () => wrongMenu({ ...menu, picture: sending }), '上传中'],
])('%s', (_entry, wrong, expected) => {
  const said = wrong()
  expect(said).toContain(expected)
  // Every text contains an empty one, so only this line proves that a correct entry gets no
  // message.
  expect(Boolean(said)).toBe(Boolean(expected))
})
