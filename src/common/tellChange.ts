import { events, notes } from '~/config/signals'
import { emitEvent } from '~/platform/bus'
import { leaveNote } from '~/platform/store'

/** The page that shows hears it at once, any other finds the note when it shows again. */
export function tellChange(what: 'homeFeedChanged' | 'myContentChanged') {
  leaveNote(notes[what], Date.now())
  emitEvent(events[what], Date.now())
}
