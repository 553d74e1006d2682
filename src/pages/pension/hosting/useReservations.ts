/*
 * Keeps two lists of bookings, received as host and made as guest, which are loaded together. Each
 * load takes a turn and fills the lists only if no newer one has begun; while the page shows, a
 * timer asks again every five seconds. A change of status reloads the lists, whereas a deletion
 * takes the bookings out on the spot and calls off the loads under way.
 */
import { computed, ref } from 'vue'
import { useTurns } from '~/common/loader'
import { useMemberAction } from '~/common/memberAction'
import { hasMemberSession } from '~/common/memberSession'
import { failureText } from '~/common/records'
import {
  deleteFinishedReservations,
  deletePensionReservation,
  fetchMyPensionReservations,
  fetchPensionHostReservations,
  updatePensionReservationStatus,
} from '~/data/restaurants/calls'
import type { PensionReservation } from '~/data/restaurants/reservation'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageHide, onPageShow, onPageUnload } from '~/platform/page'
import { t } from '~/texts/translate'

/** Whose list it is: a booking is deleted from one of them alone. */
export type Side = 'host' | 'guest'

type NextStatus = 'completed' | 'cancelled'

const REFRESH_MS = 5000

const text = (name: string, values = {}) => t(`pension.manage.${name}`, values)

export const isFinished = ({ reservationStatus }: PensionReservation): boolean =>
  ['cancelled', 'completed'].includes(reservationStatus)

/** What guests have booked with the member, and what the member has booked; both renew themselves. */
export function useReservations(pageUrl: () => string) {
  const turns = useTurns()
  const lists = ref<Readonly<Record<Side, readonly PensionReservation[]>>>({ host: [], guest: [] })
  const { run, isBusy } = useMemberAction(pageUrl)
  // A count, not a flag: a change can start a load while another is out, and the first to end must
  // not report both as done.
  let pending = 0
  let timer: ReturnType<typeof setInterval> | undefined

  /** The newest question counts: an older answer doesn't know yet what has just been done. */
  async function load() {
    // The turn is taken before asking, so the order of the questions decides, not that of the
    // answers. If load A is out and a change starts load B, A's answer is dropped even when it
    // comes last.
    const isNewest = turns.next()
    pending += 1
    try {
      // If one of the two fails, neither list is replaced.
      const [received, made] = await Promise.all([
        fetchPensionHostReservations(),
        fetchMyPensionReservations(),
      ])
      if (isNewest()) lists.value = { host: received.list, guest: made.list }
    } finally {
      // Also after a failure: a count left above zero would stop the timed refresh for good.
      pending -= 1
    }
  }

  // A failed load ends here in a toast, so a change that went through doesn't count as failed
  // because its reload did.
  async function renew() {
    try {
      await load()
    } catch (failure) {
      toast(failureText(failure, 'message') || t('common.failed'))
    }
  }

  function stop() {
    clearInterval(timer)
    timer = undefined
  }
  onPageShow(() => {
    // Two shows without a hide between them would otherwise leave two timers, and only the later
    // could still be stopped.
    stop()
    timer = setInterval(() => {
      // A slow answer is waited for: a new question would make it an old one.
      if (hasMemberSession() && !pending) void load().catch(() => {})
    }, REFRESH_MS)
  })
  onPageHide(stop)
  onPageUnload(stop)

  const finished = computed(() => ({
    host: lists.value.host.filter(isFinished).length,
    guest: lists.value.guest.filter(isFinished).length,
  }))

  function keep(side: Side, isKept: (booking: PensionReservation) => boolean) {
    // A load asked before the deletion may still bring the booking back, so its turn is called off
    // before the list is cut.
    turns.cancel()
    lists.value = { ...lists.value, [side]: lists.value[side].filter(isKept) }
  }

  const askToDelete = (question: string) =>
    platform().feedback.confirm({
      title: t('common.tips'),
      text: question,
      confirmText: t('common.delete'),
      confirmColor: 'var(--danger)',
    })

  return {
    lists,
    load,
    renew,
    /** How many of each list can be cleared away. */
    finished,
    // The key must be spelled as in move, or the button never turns.
    isMoving: ({ reservationId }: PensionReservation, status: NextStatus) =>
      isBusy(`${reservationId} ${status}`),

    async move({ reservationId }: PensionReservation, status: NextStatus) {
      const change = async () => {
        await updatePensionReservationStatus({
          reservation_id: reservationId,
          reservation_status: status,
        })
        await renew()
      }
      // One change at a time, and only its own button turns.
      await run(reservationId, () => run(`${reservationId} ${status}`, change, { renew }))
    },

    async remove(side: Side, booking: PensionReservation) {
      const { reservationId } = booking
      if (!isFinished(booking)) return
      const ask = async () => {
        if (!(await askToDelete(text('deleteReservationConfirm')))) return
        await deletePensionReservation({ reservation_id: reservationId, role: side })
        keep(side, (each) => each.reservationId !== reservationId)
        toast(t('common.success'))
      }
      await run(reservationId, ask, { renew })
    },

    async removeFinished(side: Side) {
      // Counted before the question, which names the number; with none there is no question.
      const count = finished.value[side]
      if (!count) return
      await run('finished', async () => {
        if (!(await askToDelete(text('deleteAllFinishedConfirm', { count })))) return
        try {
          await deleteFinishedReservations(side)
          keep(side, (booking) => !isFinished(booking))
          toast(t('common.success'))
        } finally {
          // Asks again whether the deletion worked or not. It comes after keep, so its own turn
          // stays valid; nobody waits for it, and a failure stays silent.
          void load().catch(() => {})
        }
      })
    },

    async call({ contactMobile }: PensionReservation) {
      // Keeps digits and plus signs: 138-0000-1234 becomes 13800001234. If nothing is left, the
      // throw below leads to the same toast as a call that fails.
      const number = contactMobile.replace(/[^\d+]/g, '')
      try {
        if (!number) throw new Error('No number')
        await platform().clipboard.callPhone(number)
      } catch {
        toast(t('common.failed'))
      }
    },
  }
}

export type Reservations = ReturnType<typeof useReservations>
