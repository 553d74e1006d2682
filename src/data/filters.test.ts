/*
 * Checks list filters against the service of the test platform. Each case fetches a list twice,
 * once whole and once with one more filter, and picks the fitting rows of the whole list by a
 * check of its own. The filtered answer has to equal that pick.
 */
import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { fetchNeighborhoodSection } from './community/feed/sections'
import { fetchLessonListings } from './lessons/calls'
import { fetchAgricultureListings } from './produce/calls'
import { fetchPensionListings } from './restaurants/calls'
import { fetchGoodsList } from './shop/catalogue/calls'
import { fetchUsedItems } from './usedGoods/calls'

beforeEach(() => void createTestPlatform())

/**
 * The check takes "never" so that cases with different kinds of rows can stand in one table; the
 * type of the row is checked where the case is built.
 */
interface Filter {
  what: string
  all: () => Promise<object[]>
  filtered: () => Promise<object[]>
  /** Whether a row of the whole list belongs to the filtered one. */
  fits: (row: never) => boolean
}

/** The whole list differs from the filtered one in this filter alone. */
function filter<Query extends object, Row extends object>(
  name: string,
  fetchRows: (query: Query) => Promise<Row[]>,
  rest: Query,
  by: Query,
  fits: (row: Row) => boolean,
): Filter {
  return {
    what: `${name} by ${JSON.stringify(by)}`,
    // Both calls ask for up to 100 rows. The comparison holds only while the whole list fits into
    // that: a filtered answer could otherwise contain rows that the whole one had cut off.
    all: () => fetchRows({ ...rest, limit: 100 }),
    // The filter is spread last, so it wins over a field of the same name in the rest of the
    // query.
    filtered: () => fetchRows({ ...rest, limit: 100, ...by }),
    fits,
  }
}

/**
 * Turns a call that answers with a page into one that answers with the bare rows, as the cases
 * expect.
 */
const listOf =
  <Query, Row>(fetchPage: (query: Query) => Promise<{ list: Row[] }>) =>
  async (query: Query) =>
    (await fetchPage(query)).list

const things = listOf(fetchUsedItems)
const restaurants = listOf(fetchPensionListings)
const produce = listOf(fetchAgricultureListings)
const lessons = listOf(fetchLessonListings)
/**
 * Goods arrive under "products" instead of "list", so they need their own unwrapping.
 */
const goods = async (query: Parameters<typeof fetchGoodsList>[0]) =>
  (await fetchGoodsList(query)).products
const posts = listOf((query: Parameters<typeof fetchNeighborhoodSection>[1]) =>
  fetchNeighborhoodSection('life', query),
)

// The third argument narrows both calls: cars are searched for "SUV" among used cars alone, so the
// whole list there is all cars, not all things.
it.each([
  filter(
    'things',
    things,
    {},
    { saleScene: 'personal_used' },
    ({ saleScene }) => saleScene === 'personal_used',
  ),
  filter(
    'things',
    things,
    { saleScene: 'real_estate' },
    { estateTradeKind: 'monthly_rent' },
    ({ estate }) => estate?.tradeKind === 'monthly_rent',
  ),
  filter('things', things, {}, { storeId: 202 }, ({ storeId }) => storeId === 202),
  filter('things', things, {}, { regionText: '公园区' }, ({ regionText }) =>
    regionText.includes('公园区'),
  ),
  filter('things', things, {}, { keyword: '沙发' }, ({ title }) => title.includes('沙发')),
  filter('cars', things, { saleScene: 'used_car' }, { keyword: 'SUV' }, ({ title }) =>
    title.includes('SUV'),
  ),
  filter('restaurants', restaurants, {}, { keyword: '冷面' }, ({ title, subtitle, body }) =>
    [title, subtitle, body].join().includes('冷面'),
  ),
  filter('restaurants', restaurants, {}, { region: '图们' }, ({ regionText }) =>
    regionText.includes('图们'),
  ),
  filter('produce', produce, {}, { keyword: '苹果' }, ({ title }) => title.includes('苹果')),
  filter(
    'lessons',
    lessons,
    {},
    { salaryMode: 'hourly' },
    ({ salaryMode }) => salaryMode === 'hourly',
  ),
  filter('lessons', lessons, {}, { regionText: '公园区' }, ({ locationText }) =>
    locationText.includes('公园区'),
  ),
  filter('goods', goods, {}, { storeId: 202 }, ({ storeId }) => storeId === 202),
  filter('goods', goods, {}, { gcId: 3 }, ({ gcId1 }) => gcId1 === 3),
  filter('posts', posts, {}, { classId: 12 }, ({ classId }) => classId === 12),
  filter('posts', posts, {}, { regionText: '公园区' }, ({ place }) => place.includes('公园区')),
])('$what leaves out what misses it alone', async ({ all, filtered, fits }) => {
  const rows = await all()
  const fitting = rows.filter((row) => fits(row as never))
  // Some rows must fit and some must not. Otherwise a filter that is ignored, or one that finds
  // nothing, could pass unnoticed.
  expect(fitting.length).toBeGreaterThan(0)
  expect(fitting.length).toBeLessThan(rows.length)
  // The order counts too: a filter may drop rows but not move them.
  expect(await filtered()).toEqual(fitting)
})
