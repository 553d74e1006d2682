/*
 * Builds the form for a meeting from the shared community pieces, adding days, times, a category
 * and a limit on attendees. `cards` is built from the current form, because the hint under the
 * days depends on what is chosen. The `checks` add rules about time: the last day must not be
 * over, and an end must come after the start.
 */
import DaysField from '~/components/form/DaysField.vue'
import TextField from '~/components/form/TextField.vue'
import TimeField from '~/components/form/TimeField.vue'
import { emptyMeeting, meetingTimes, sendMeeting, type MeetingForm } from '~/data/community/publish'
import { dayAhead, needed } from '../checks'
import { rowsOf, type PublishKind } from '../publishKind'
import { digits } from './common'
import {
  addressCard,
  coverRow,
  firstChecks,
  lastChecks,
  named,
  onCommunityTab,
  published,
  text,
  topicRow,
  writtenRows,
} from './community'

const row = rowsOf<MeetingForm>()
/**
 * Each code needs a text under `meetingCategories`.
 */
const codes = ['general', 'sports', 'food', 'study', 'family', 'outdoor']

function endsTooEarly(form: MeetingForm): boolean {
  const { start, end } = meetingTimes(form)
  // An end of 0 passes, so a meeting may go without one. An end equal to the start is refused.
  return end > 0 && end <= start
}

export const meeting: PublishKind<MeetingForm> = {
  name: 'meeting',
  empty: emptyMeeting,
  cards: ({ schedule }) => [
    { hint: text('hint'), rows: [coverRow('meeting'), ...writtenRows()] },
    {
      rows: [
        row('schedule', DaysField, {
          ...named('scheduleDate'),
          title: text('meetingSchedule.popupTitle'),
          hint: schedule.dates.length ? text(`dayPricing.${schedule.mode}Mode`) : '',
        }),
        [
          row('startTime', TimeField, { ...named('scheduleStartTime'), start: '14:00' }),
          row('endTime', TimeField, { ...named('scheduleEndTime'), start: '16:00' }),
        ],
        topicRow(
          'groupCategory',
          'meeting_category',
          codes.map((code) => ({ code, name: text(`meetingCategories.${code}`) })),
        ),
        row('attendeeLimit', TextField, { ...named('attendeeLimit'), ...digits }),
      ],
    },
    addressCard(),
  ],
  // The last entry of `dates` is taken for the latest day, which relies on the list being in
  // ascending order. Without days, `dayAhead` gets an empty text and notes it as missing, not as
  // over.
  checks: (form) => [
    ...firstChecks(form),
    needed('topic', form.topic.code, text('scheduleRequired')),
    dayAhead('schedule', form.schedule.dates.at(-1) ?? '', text('scheduleRequired')),
    needed('startTime', form.startTime, text('scheduleRequired')),
    { row: 'endTime', wrong: endsTooEarly(form), text: text('scheduleEndInvalid') },
    ...lastChecks(form, { detailAddress: form.detailAddress }),
  ],
  send: (form) => published(sendMeeting(form)),
  after: onCommunityTab('meeting', 'groupCreate'),
}
