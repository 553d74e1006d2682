/*
 * Finds the tables of a booked restaurant and keeps the draft with which a host confirms a
 * booking. The draft is filled from the booking, a table is chosen together with its seat option,
 * and confirming sends both with the trimmed note. One draft serves every booking, so its
 * reservation id tells whose it is, during the request and after it.
 */
import { reactive } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import { updatePensionReservationStatus } from '~/data/restaurants/calls'
import type { PensionListing } from '~/data/restaurants/listing'
import type { PensionReservation } from '~/data/restaurants/reservation'
import type { PensionTableLayout } from '~/data/restaurants/tables'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'

/** The tables of the restaurant that was booked; none when the member has it no more. */
export function tablesFor(
  booking: Pick<PensionReservation, 'itemsId' | 'itemsCommonId'>,
  listings: readonly PensionListing[],
): readonly PensionTableLayout[] {
  const { itemsId, itemsCommonId } = booking
  // Either id is enough, and the first match wins. A zero id counts as none: without the checks, a
  // booking at 5 and 0 would match a listing at 7 and 0 by its common id.
  const listing = listings.find(
    (each) =>
      (itemsId && each.itemsId === itemsId) ||
      (itemsCommonId && each.itemsCommonId === itemsCommonId),
  )
  return listing?.tableLayouts ?? []
}

/** The host says yes: at which table, and with a word to the guest. */
export function useSeating(
  listings: () => readonly PensionListing[],
  pageUrl: () => string,
  onConfirmed: () => Promise<void>,
) {
  const { run, isBusy } = useMemberAction(pageUrl)
  const draft = reactive({
    open: false,
    reservationId: 0,
    tables: [] as readonly PensionTableLayout[],
    tableId: '',
    seatOption: '',
    note: '',
  })

  function choose(tableId: string) {
    draft.tableId = tableId
    // Set along with the table, so the option of the table chosen before can't go out with this
    // one. An unknown table leaves it empty.
    draft.seatOption = draft.tables.find(({ id }) => id === tableId)?.seatOption ?? ''
  }

  return {
    draft,
    choose,
    isBusy: () => isBusy('confirm'),
    isSeating: ({ reservationId }: PensionReservation) =>
      isBusy('confirm') && draft.reservationId === reservationId,

    start(booking: PensionReservation) {
      if (!booking.reservationId) return
      const tables = tablesFor(booking, listings())
      const { reservationId, tableId, seatOption, hostConfirmNote: note } = booking
      // The tables must be in the draft before choose looks among them. With no tables, the
      // booking's own table and option stay as they are.
      Object.assign(draft, { open: true, reservationId, tables, tableId, seatOption, note })
      // A booking at the unknown table gone gets the first one, say table_1, and with it that
      // table's seat option.
      const table = tables.find(({ id }) => id === tableId) ?? tables[0]
      if (table) choose(table.id)
    },

    async confirm() {
      const { reservationId } = draft
      const send = async () => {
        await updatePensionReservationStatus({
          reservation_id: reservationId,
          reservation_status: 'confirmed',
          table_id: draft.tableId,
          seat_option: draft.seatOption,
          host_confirm_note: draft.note.trim(),
        })
        // The sheet may be another booking's by now.
        if (draft.reservationId === reservationId) draft.open = false
        toast(t('pension.manage.confirmSeatSuccess'))
        await onConfirmed()
      }
      await run('confirm', send, { renew: onConfirmed })
    },
  }
}

export type Seating = ReturnType<typeof useSeating>
