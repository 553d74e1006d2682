/*
 * Brings published cards, restaurant bookings, produce orders and lesson applications into one
 * shape, so that the tab can list them together. The loaders in parts.ts turn each fetched row
 * into an entry through one of the mappers and keep the newest of each list. Later latestPublished
 * merges those short lists and puts them through the same cut again, which works because each
 * mapper fills time from a value in the same unit.
 */
import type { IconName } from '~/components/icons'
import { joinTexts } from '~/components/listing/texts'
import { kinds } from '~/config/kinds'
import { lessonManagePage, produceManagePage, restaurantManagePage } from '~/common/routes'
import type { LessonApplication } from '~/data/lessons/application'
import type { AgricultureReservation } from '~/data/produce/reservation'
import type { PensionReservation } from '~/data/restaurants/reservation'
import { t } from '~/texts/translate'
import {
  contentPageOf,
  dateText,
  statusText,
  typeText,
  type ContentCard,
} from '../my-content/cards'

/** Something that the member has booked or published. */
export interface MinePublishedEntry {
  key: string
  cover: string
  icon: IconName
  title: string
  typeLabel: string
  meta: string
  page: string
  /** In seconds. */
  time: number
}

export const publishedEntry = (card: ContentCard): MinePublishedEntry => ({
  key: card.key,
  cover: card.cover,
  icon: kinds[card.kind].icon,
  title: card.title,
  typeLabel: typeText(card),
  meta: joinTexts(statusText(card), dateText(card)),
  page: contentPageOf(card),
  time: card.sortTime,
})

/**
 * The word before the id keeps keys apart once the lists are merged: a booking and an order can
 * both have id 7. The trim leaves a date without a trailing space when there is no visitTime.
 */
export const tableEntry = (booking: PensionReservation): MinePublishedEntry => ({
  key: `table ${booking.reservationId}`,
  cover: booking.cover,
  icon: kinds.restaurant.icon,
  title: booking.title,
  typeLabel: t('mine.activityTypes.pensionReservation'),
  meta: joinTexts(
    booking.reservationStatusLabel,
    `${booking.checkinDate} ${booking.visitTime}`.trim(),
  ),
  page: restaurantManagePage({ tab: 'guest' }),
  time: booking.createdAt,
})

export const orderEntry = (order: AgricultureReservation): MinePublishedEntry => ({
  key: `order ${order.reservationId}`,
  cover: order.cover,
  icon: kinds.produce.icon,
  title: order.title,
  typeLabel: t('mine.activityTypes.agricultureReservation'),
  meta: joinTexts(order.reservationStatusLabel, order.scheduleDate),
  page: produceManagePage({ tab: 'buyer' }),
  time: order.createdAt,
})

/**
 * An assignedWorkDate wins; while it is empty, the targetWorkDate stands in.
 */
export const applicationEntry = (application: LessonApplication): MinePublishedEntry => ({
  key: `application ${application.applicationId}`,
  cover: application.postCover,
  icon: kinds.lesson.icon,
  title: application.postTitle,
  typeLabel: t('mine.activityTypes.lessonApplication'),
  meta: joinTexts(
    application.applicationStatusLabel,
    application.assignedWorkDate || application.targetWorkDate,
  ),
  page: lessonManagePage({ tab: 'guest' }),
  time: application.createdAt,
})

/**
 * Cutting each list before the merge loses nothing: an entry that isn't among the ten newest of
 * its own list can't be among the ten newest of all.
 */
const SHOWN = 10

/**
 * Sorts a copy, as sort works in place and the caller's list is readonly. Times 5, 9 and 7 come
 * out as 9, 7, 5.
 */
export const newest = (entries: readonly MinePublishedEntry[]): MinePublishedEntry[] =>
  [...entries].sort((one, other) => other.time - one.time).slice(0, SHOWN)
