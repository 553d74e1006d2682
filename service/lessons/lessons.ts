/*
 * Defines lessons and applications, keeps both for each world, and works out how full a lesson is.
 * Importing it also registers the lessons as items, which lets code that knows no lessons find
 * them. An application points at its lesson object, so lessons must be edited in place, never
 * swapped for a copy.
 */
import { registerItems } from '../items'
import { asItem, attach, type Contact, type Listing } from '../listings'
import { stateOf, type World } from '../world'
import { sampleApplications, sampleLessons } from './samples'

export type PayMode = 'hourly' | 'per_lesson' | 'weekly' | 'monthly' | 'calendar'

type Span = readonly [from: string, to: string]

/** Dates with a price or a number of places of their own. */
export interface DateRule {
  /**
   * Kept over an edit when the dates stay the same, see `readRules`.
   */
  id: number
  dates: string[]
  amount: number
  places: number
  note: string
}

export interface Lesson extends Listing {
  payMode: PayMode
  amount: number
  places: number
  hours: Span
  peak?: Span
  rest?: Span
  rules?: DateRule[]
  status: 'open' | 'paused' | 'closed'
}

export interface Application {
  id: number
  listing: Lesson
  applicantId: number
  status: 'pending' | 'selected' | 'rejected' | 'completed'
  contact?: Contact
  introduction: string
  /** The day that the host offers. */
  date?: string
  /** What the applicant said to that day. */
  availability: 'unknown' | 'available' | 'unavailable'
  hostNote?: string
  createdAt: number
}

/**
 * The lessons come first, since `attach` ties the sample applications to this list.
 */
export const lessons = stateOf(({ startedAt }) => {
  const list: Lesson[] = sampleLessons(startedAt)
  const applications: Application[] = attach(list, sampleApplications(startedAt))
  return { list, applications }
})

/** The latest first. */
export const applicationsTo = (world: World, lesson: Lesson) =>
  lessons(world)
    .applications.filter(({ listing }) => listing === lesson)
    .sort((one, other) => other.createdAt - one.createdAt)

/**
 * A completed application still takes up its place.
 */
export const isChosen = ({ status }: Application) => status === 'selected' || status === 'completed'

/**
 * With 2 places, one selected and one completed make it full; pending ones do not count. A lesson
 * with 0 places is full from the start.
 */
export const isFull = (world: World, lesson: Lesson) =>
  applicationsTo(world, lesson).filter(isChosen).length >= lesson.places

/** Closed ones stay on show, with a ribbon. */
export const isListed = ({ status }: Lesson) => status !== 'paused'

// Fields after the spread win over those from `asItem`.
registerItems('lessons', (world) =>
  lessons(world).list.map((lesson) => ({
    ...asItem(lesson),
    kind: 'lesson',
    price: lesson.amount,
    status: lesson.status,
    listed: isListed(lesson),
  })),
)
