/*
 * Proves that opening a published thing for editing and saving it unchanged alters nothing that
 * others see. For each member, the test lists what they own, takes the public reply, saves twice
 * through the form of the kind, and compares the reply again. Reading, checking and sending all
 * run through the same `PublishKind` objects that the forms use. `lasting` evens out the fields
 * that may differ.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../../../../tests/support/platform'
import { createCaller } from '../../../../tests/support/service'
import { fetchLessonHostPosts } from '~/data/lessons/calls'
import { fetchMyUsedCars, fetchMyUsedItems } from '~/data/myListings'
import { fetchAgricultureHostListings } from '~/data/produce/calls'
import { fetchPensionHostListings } from '~/data/restaurants/calls'
import type { RouteQuery } from '~/platform/router'
import type { PublishKind } from '../publishKind'
import { car } from './car'
import { lesson } from './lesson'
import { produce } from './produce'
import { restaurant } from './restaurant'
import { usedThing } from './usedThing'

/** `detail` is the action that shows such a thing to everybody, `own` finds the member's. */
const edited = <Form extends object>(
  kind: PublishKind<Form>,
  detail: string,
  own: () => Promise<number[]>,
) => ({
  detail,
  own,
  // Works only for kinds that have `edit`.
  async saveUntouched(query: RouteQuery) {
    const form = await kind.edit!.read(query)
    const wrong = kind.checks(form).filter((check) => check.wrong)
    // The query stands on both sides so that a failure shows which thing was rejected, along with
    // the checks that went wrong.
    expect({ ...query, wrong }).toEqual({ ...query, wrong: [] })
    await kind.send(form)
  },
})

const idsIn = ({ list }: { list: readonly { itemsId: number }[] }) =>
  list.map(({ itemsId }) => itemsId)

/**
 * Used items are narrowed to `personal_used`, the ones that this form is asked to edit here.
 * Lessons go by `postId`, the others by an items id.
 */
const kinds = [
  edited(usedThing, 'used_home/items_detail', async () =>
    (await fetchMyUsedItems()).list.flatMap(({ id, saleScene }) =>
      saleScene === 'personal_used' ? [id] : [],
    ),
  ),
  edited(car, 'used_home/items_detail', async () => idsIn(await fetchMyUsedCars())),
  edited(restaurant, 'pension/detail', async () => idsIn(await fetchPensionHostListings())),
  edited(produce, 'agriculture/detail', async () => idsIn(await fetchAgricultureHostListings())),
  edited(lesson, 'lesson/detail', async () =>
    (await fetchLessonHostPosts()).list.map(({ postId }) => postId),
  ),
]

/** What looking and saving change by themselves. */
const alive = /^(updated_at|items_edittime|items_click|click_count|video_sources|video_processing)$/

/**
 * The round trip through JSON visits every nested value and drops undefined fields. Values that
 * change by themselves become 0 on both sides, so they compare as equal.
 */
const lasting = (reply: object): unknown =>
  JSON.parse(JSON.stringify(reply), (name, value) => {
    if (alive.test(name)) return 0
    // Tables without a name get one.
    return name === 'table_name' && !value ? expect.any(String) : value
  })

test.each(['xiaomei', 'haneul', 'wangshifu', '13800001234', '13900005678'])(
  'whatever %s has published can be saved untouched, and reads as before',
  async (owner) => {
    // A new platform for each member keeps one member's savings out of the next one's run.
    const phone = createTestPlatform()
    await phone.login(owner)
    const { guest } = createCaller(phone.service)
    for (const { detail, own, saveUntouched } of kinds) {
      for (const id of await own()) {
        // The id goes in under both names, since the lesson form reads `post_id` while others look
        // for `items_id`.
        const query = { items_id: String(id), post_id: String(id) }
        const before = await guest(detail, query)
        // Saving under two languages would reveal a shown text that had been stored in place of
        // its code or value.
        phone.setLocale('ko')
        await saveUntouched(query)
        phone.setLocale('zh-Hans')
        await saveUntouched(query)
        expect(lasting(await guest(detail, query))).toEqual(lasting(before))
      }
    }
  },
)
