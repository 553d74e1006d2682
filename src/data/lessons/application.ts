import {
  asRecord,
  fields,
  firstSet,
  numberIn,
  parseDateList,
  textIn,
  type LooseRecord,
} from '../values'

/** A member's wish to take a lesson. */
export interface LessonApplication {
  applicationId: number
  postId: number
  recruiterMemberId: number
  applicantMemberId: number
  contactName: string
  contactMobile: string
  introduction: string
  /** The days that the member would like, as a list and as one text with commas. */
  targetWorkDates: string[]
  targetWorkDate: string
  /** The days that the teacher has chosen. */
  assignedWorkDates: string[]
  assignedWorkDate: string
  /** "pending", "selected", "rejected" or "completed". */
  applicationStatus: string
  applicationStatusLabel: string
  /** Whether the member can come on the chosen days: "unknown", "available" or "unavailable". */
  availabilityStatus: string
  availabilityStatusLabel: string
  recruiterNote: string
  createdAt: number
  postTitle: string
  postCover: string
  locationText: string
  salaryMode: string
  salaryModeLabel: string
  salaryAmount: number
  postStatus: string
  postStatusLabel: string
  raw: LooseRecord
}

/** Some rows hold words in place of a date, such as "周末": they stay. */
function datesIn(row: unknown, whose: 'target' | 'assigned'): string[] {
  const single = `${whose}_work_date`
  const sent = fields(row, `${whose}_work_dates`, `${whose}_work_date_list`, single)
  const dates = parseDateList(firstSet(...sent))
  return dates.length ? dates : [textIn(row, single)].filter(Boolean)
}

export function mapLessonApplication(row: unknown): LessonApplication {
  const target = datesIn(row, 'target')
  const assigned = datesIn(row, 'assigned')
  return {
    applicationId: numberIn(row, 'application_id'),
    postId: numberIn(row, 'post_id'),
    recruiterMemberId: numberIn(row, 'recruiter_member_id'),
    applicantMemberId: numberIn(row, 'applicant_member_id'),
    contactName: textIn(row, 'contact_name'),
    contactMobile: textIn(row, 'contact_mobile'),
    introduction: textIn(row, 'introduction'),
    targetWorkDates: target,
    targetWorkDate: target.join(','),
    assignedWorkDates: assigned,
    assignedWorkDate: assigned.join(','),
    applicationStatus: textIn(row, 'application_status') || 'pending',
    applicationStatusLabel: textIn(row, 'application_status_label'),
    availabilityStatus: textIn(row, 'availability_status') || 'unknown',
    availabilityStatusLabel: textIn(row, 'availability_status_label'),
    recruiterNote: textIn(row, 'recruiter_note'),
    createdAt: numberIn(row, 'created_at'),
    postTitle: textIn(row, 'post_title'),
    postCover: textIn(row, 'post_cover'),
    locationText: textIn(row, 'location_text'),
    salaryMode: textIn(row, 'salary_mode') || 'daily',
    salaryModeLabel: textIn(row, 'salary_mode_label'),
    salaryAmount: numberIn(row, 'salary_amount'),
    postStatus: textIn(row, 'post_status') || 'open',
    postStatusLabel: textIn(row, 'post_status_label'),
    raw: asRecord(row),
  }
}
