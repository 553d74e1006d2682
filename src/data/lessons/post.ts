/*
 * Turns the loose rows of the backend into typed lessons: posts for lists, the detail of one
 * lesson, and its rules for certain days. The mappers fill gaps in a row with defaults instead of
 * rejecting it, so a caller must tell from an unset `postId` that nothing came. Bump times and
 * favourites come from helpers shared with other listings. A detail maps its day rules and the
 * viewer's application along with it.
 */
import {
  countIn,
  mapBumpTiming,
  mapFavoriteState,
  type BumpTiming,
  type FavoriteState,
} from '../listing'
import { collectMediaUrls, textsIn } from '../media'
import { maskMobileName } from '../names'
import {
  asArray,
  asRecord,
  fields,
  firstSet,
  isRecord,
  numberIn,
  parseDateList,
  textIn,
  toBool,
  toNumber,
  whenPresent,
  type LooseRecord,
} from '../values'
import { mapLessonApplication, type LessonApplication } from './application'

/** Closed: nobody can apply any more, for instance as all places are taken. */
interface ClosingState {
  applicationClosed: boolean
  applicationClosedLabel: string
}

const mapClosingState = (row: unknown): ClosingState => ({
  applicationClosed: toBool(firstSet(...fields(row, 'application_closed', 'applicationClosed'))),
  applicationClosedLabel: textIn(row, 'application_closed_label', 'applicationClosedLabel'),
})

/** A lesson or a tutor's offer as lists show it. */
export interface LessonPost extends BumpTiming, FavoriteState, ClosingState {
  postId: number
  title: string
  subtitle: string
  cover: string
  locationText: string
  /** "hourly", "per_lesson", "weekly", "monthly" or "calendar". */
  salaryMode: string
  salaryModeLabel: string
  salaryAmount: number
  dateSelectDisabled: boolean
  /** Places offered. */
  hiringCount: number
  /** "open", "paused" or "closed". */
  postStatus: string
  postStatusLabel: string
  canApply: boolean
  createdAt: number
  updatedAt: number
  applicationCount: number
  selectedCount: number
  memberId: number
  /** The same as `memberId`. */
  authorId: number
  memberName: string
  /** The same as `memberName`. */
  authorName: string
  raw: LooseRecord
}

export function mapLessonPost(row: unknown): LessonPost {
  const bump = mapBumpTiming(row)
  // A row without a status counts as open, and through the fallback for `canApply` below it then
  // also takes applications.
  const postStatus = textIn(row, 'post_status') || 'open'
  // Undefined means that the backend says nothing about it; only then does the status decide,
  // whatever its case. A row with status "Open" and no such field gives true, while a stated false
  // stays false on an open post.
  const canApply = whenPresent(...fields(row, 'can_apply', 'canApply'))
  const memberId = numberIn(row, 'member_id', 'author_id')
  const memberName = maskMobileName(textIn(row, 'member_name', 'author_name'))
  // Several fields may hold pictures; the first one found becomes the cover, so `cover` is named
  // before the lists of images. Without any the cover is an empty text.
  const covers = collectMediaUrls(
    ...fields(row, 'cover', 'cover_path', 'image_url', 'image_path', 'image_paths', 'images'),
  )
  // `sortTime` has to follow the spread of `bump`, which has one of its own. With `sort_time` 200
  // and `bump_time` 100 the helper gives 200, and the post ends up with 100, the same as
  // `lastBumpTime`.
  return {
    ...bump,
    sortTime: bump.lastBumpTime,
    ...mapFavoriteState(row),
    postId: numberIn(row, 'post_id'),
    title: textIn(row, 'title'),
    subtitle: textIn(row, 'subtitle'),
    cover: covers[0] ?? '',
    locationText: textIn(row, 'location_text'),
    salaryMode: textIn(row, 'salary_mode') || 'daily',
    salaryModeLabel: textIn(row, 'salary_mode_label'),
    salaryAmount: numberIn(row, 'salary_amount'),
    dateSelectDisabled: toBool(
      firstSet(...fields(row, 'date_select_disabled', 'dateSelectDisabled')),
    ),
    hiringCount: toNumber(asRecord(row).hiring_count, 1),
    postStatus,
    postStatusLabel: textIn(row, 'post_status_label'),
    ...mapClosingState(row),
    canApply: canApply === undefined ? postStatus.toLowerCase() === 'open' : toBool(canApply),
    createdAt: numberIn(row, 'created_at'),
    updatedAt: numberIn(row, 'updated_at'),
    applicationCount: numberIn(row, 'application_count'),
    selectedCount: numberIn(row, 'selected_count'),
    memberId,
    authorId: memberId,
    memberName,
    authorName: memberName,
    raw: asRecord(row),
  }
}

/** What the teacher has decided for some days: other pay, other places. */
export interface LessonDayRule {
  ruleId: number
  date: string
  /**
   * More than one day makes `storedRule` show the rule as a range.
   */
  dateList: string[]
  customAmount: number
  /**
   * A missing or zero count is read as 1.
   */
  hiringCount: number
  stateNote: string
  raw: LooseRecord
}

export function mapLessonDayRule(row: unknown): LessonDayRule {
  const date = textIn(row, 'date')
  // `date` is looked at last, so a row with nothing but a date parses that. A row with only a list
  // of 2099-01-31 and 2099-02-01 gets the first as its `date`; should the parsing give nothing, a
  // written `date` becomes the one entry. With neither, both stay empty.
  const dates = parseDateList(firstSet(...fields(row, 'date_list', 'dateList', 'dates', 'date')))
  return {
    ruleId: numberIn(row, 'rule_id'),
    date: date || (dates[0] ?? ''),
    dateList: dates.length || !date ? dates : [date],
    customAmount: numberIn(row, 'custom_amount'),
    hiringCount: countIn(row, 'hiring_count', 'hiringCount'),
    stateNote: textIn(row, 'state_note'),
    raw: asRecord(row),
  }
}

/** Times are texts, HH:MM. */
export interface LessonDetail extends FavoriteState, ClosingState {
  postId: number
  memberId: number
  publisherName: string
  title: string
  body: string
  locationText: string
  locationAddress: string
  salaryMode: string
  salaryModeLabel: string
  /**
   * Where the mode is "calendar", `readLesson` keeps this as `amountByDate`, so that saving sends
   * it back unchanged.
   */
  salaryAmount: number
  hiringCount: number
  /**
   * Empty where none is stored; the form then starts from its own default times.
   */
  workStartTime: string
  workEndTime: string
  peakStartTime: string
  peakEndTime: string
  breakStartTime: string
  breakEndTime: string
  contactName: string
  contactMobile: string
  images: string[]
  /** The stored files, sent back when the teacher edits. */
  imagePaths: string[]
  videoPath: string
  videoSources: string[]
  dayRules: LessonDayRule[]
  postStatus: string
  postStatusLabel: string
  createdAt: number
  selectedCount: number
  applicationCount: number
  /** The viewer has applied. */
  hasApplied: boolean
  /**
   * Read from its own field, apart from `hasApplied`; null unless the reply has a record there, so
   * that a viewer without one doesn't get an application full of defaults.
   */
  myApplication: LessonApplication | null
  raw: LooseRecord
}

/**
 * `raw` is handed in from the reply, not taken from the lesson's own record as in `mapLessonPost`.
 * A null `info` gives a detail of defaults instead of an error.
 */
export function mapLessonDetail(info: unknown, raw: LooseRecord): LessonDetail {
  const record = asRecord(info)
  return {
    ...mapFavoriteState(info),
    postId: numberIn(info, 'post_id'),
    memberId: numberIn(info, 'member_id'),
    publisherName: maskMobileName(textIn(info, 'publisher_name')),
    title: textIn(info, 'title'),
    body: textIn(info, 'body'),
    locationText: textIn(info, 'location_text'),
    locationAddress: textIn(info, 'location_address'),
    // Without a mode a detail means pay by the hour, a post in a list pay by the day.
    salaryMode: textIn(info, 'salary_mode') || 'hourly',
    salaryModeLabel: textIn(info, 'salary_mode_label'),
    salaryAmount: numberIn(info, 'salary_amount'),
    hiringCount: toNumber(record.hiring_count, 1),
    workStartTime: textIn(info, 'work_start_time'),
    workEndTime: textIn(info, 'work_end_time'),
    peakStartTime: textIn(info, 'peak_start_time'),
    peakEndTime: textIn(info, 'peak_end_time'),
    breakStartTime: textIn(info, 'break_start_time'),
    breakEndTime: textIn(info, 'break_end_time'),
    contactName: textIn(info, 'contact_name'),
    contactMobile: textIn(info, 'contact_mobile'),
    images: textsIn(info, 'images'),
    imagePaths: textsIn(info, 'image_paths', 'imagePaths', 'image_path_list'),
    videoPath: textIn(info, 'video_path', 'videoPath'),
    videoSources: textsIn(info, 'video_sources'),
    dayRules: asArray(record.day_rules).map(mapLessonDayRule),
    postStatus: textIn(info, 'post_status') || 'open',
    postStatusLabel: textIn(info, 'post_status_label'),
    ...mapClosingState(info),
    createdAt: numberIn(info, 'created_at'),
    selectedCount: numberIn(info, 'selected_count'),
    applicationCount: numberIn(info, 'application_count'),
    hasApplied: toBool(record.has_applied),
    myApplication: isRecord(record.my_application)
      ? mapLessonApplication(record.my_application)
      : null,
    raw,
  }
}
