/*
 * Creates and edits lesson posts from the sent form. Both actions go through `editLesson`, which
 * writes the fields into the given lesson and leaves the day rules to `readRules`, so a new post
 * is an empty lesson that is edited before it joins the list.
 */
import { editListing, emptyListing, rowsOf } from '../listingForms'
import { findOwn } from '../listings'
import { members, number, ok, text, texts, type Actions, type Call } from '../wire'
import { lessons, type DateRule, type Lesson } from './lessons'
import { isPayMode } from './show'

/**
 * A rule with the same dates in the same order keeps its id, others count on from the highest.
 * With ids 1 and 2 known, rows for rule 2 and for a new day get 2 and 3.
 */
function readRules(call: Call, lesson: Lesson): DateRule[] {
  const known = lesson.rules ?? []
  let lastId = Math.max(0, ...known.map(({ id }) => id))
  return rowsOf(call, 'day_rules').map((row) => {
    const dates = texts(row, 'date_list')
    return {
      id: known.find((rule) => rule.dates.join() === dates.join())?.id ?? ++lastId,
      dates,
      amount: number(row, 'custom_amount'),
      places: number(row, 'hiring_count'),
      note: text(row, 'state_note'),
    }
  })
}

function editLesson(call: Call, lesson: Lesson) {
  editListing(call, lesson)
  const payMode = text(call, 'salary_mode')
  // An unknown mode leaves the present one, which is `hourly` for a new post.
  if (isPayMode(payMode)) lesson.payMode = payMode
  lesson.amount = number(call, 'salary_amount')
  lesson.places = number(call, 'hiring_count')
  lesson.hours = [text(call, 'work_start_time'), text(call, 'work_end_time')]
  lesson.rules = readRules(call, lesson)
}

export const publishActions: Actions = {
  'member_lesson/publish_post': members((call, member) => {
    const { list } = lessons(call.world)
    const lesson: Lesson = {
      ...emptyListing(member, list),
      payMode: 'hourly',
      amount: 0,
      places: 1,
      hours: ['', ''],
      status: 'open',
    }
    // Edited first, so an error while reading the form leaves no half-filled lesson in the list.
    editLesson(call, lesson)
    list.unshift(lesson)
    return ok
  }),

  'member_lesson/update_post': members((call, member) => {
    // Changes the stored object itself, so applications that point at it show the new values.
    editLesson(call, findOwn(call, member, lessons(call.world).list))
    return ok
  }),
}
