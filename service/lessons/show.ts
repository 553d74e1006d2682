/*
 * Turns stored lessons and applications into the fields the clients read, with labels in the
 * caller's language. `showLesson` makes the list row, `showLessonDetail` adds to that row, and
 * `showApplication` describes one application with parts of its lesson. Three of the label tables
 * also decide which words count as valid, through the checks that the actions make before storing
 * a sent state.
 */
import { showBump } from '../bump'
import { pictureUrl } from '../files'
import { showContact, showFavorite, showVideos } from '../listings'
import { memberById } from '../members'
import { storedPersonName } from '../people'
import { inLang, type Call, type Names } from '../wire'
import {
  applicationsTo,
  isChosen,
  isFull,
  type Application,
  type DateRule,
  type Lesson,
} from './lessons'

/**
 * Record demands a label for each state, so a state added to the type without one fails to
 * compile. Pairs are Chinese first, then Korean, as `inLang` takes them.
 */
type Labels<Of extends string> = Record<Of, Names>

const payModes: Labels<Lesson['payMode']> = {
  hourly: ['时薪', '시급'],
  per_lesson: ['按课次', '회차별'],
  weekly: ['周付', '주급'],
  monthly: ['月付', '월급'],
  calendar: ['指定日期', '지정 날짜'],
}

const postStatuses: Labels<Lesson['status']> = {
  open: ['招生中', '모집중'],
  paused: ['暂停招生', '일시중지'],
  closed: ['招生完成', '모집완료'],
}

export const applicationStatuses: Labels<Application['status']> = {
  pending: ['待处理', '검토중'],
  selected: ['已选中', '선정됨'],
  rejected: ['未选中', '미선정'],
  completed: ['已完成', '완료'],
}

/**
 * `unknown` has a label for showing, though an applicant cannot send it.
 */
export const availabilities: Labels<Application['availability']> = {
  unknown: ['时间待确认', '시간 확인 전'],
  available: ['时间可以', '가능해요'],
  unavailable: ['时间不合适', '어려워요'],
}

/**
 * `in` would also accept inherited names such as `toString`.
 */
export const isPayMode = (mode: string): mode is Lesson['payMode'] => Object.hasOwn(payModes, mode)

export const isPostStatus = (status: string): status is Lesson['status'] =>
  Object.hasOwn(postStatuses, status)

export const isApplicationStatus = (status: string): status is Application['status'] =>
  Object.hasOwn(applicationStatuses, status)

export const showPostStatus = (call: Call, { status }: Lesson) => ({
  post_status: status,
  post_status_label: inLang(call, ...postStatuses[status]),
})

const showPay = (call: Call, { payMode, amount }: Lesson) => ({
  salary_mode: payMode,
  salary_mode_label: inLang(call, ...payModes[payMode]),
  salary_amount: amount,
})

export function showLesson(call: Call, lesson: Lesson) {
  const applications = applicationsTo(call.world, lesson)
  // Full counts as closed without changing the status: an open lesson with 2 places and 2 chosen
  // shows `open`, `application_closed` 1 and `can_apply` 0. A paused one with places left is not
  // closed, yet `can_apply` is 0.
  const closed = lesson.status === 'closed' || isFull(call.world, lesson)
  // The owner may not be found, and the name is then empty.
  const owner = memberById(call.world, lesson.ownerId)
  return {
    post_id: lesson.id,
    title: lesson.title,
    subtitle: lesson.subtitle,
    cover: pictureUrl(call, lesson.pictures[0] ?? ''),
    location_text: lesson.region,
    ...showPay(call, lesson),
    hiring_count: lesson.places,
    ...showPostStatus(call, lesson),
    application_closed: Number(closed),
    application_closed_label: closed ? inLang(call, '报名完毕', '지원 마감') : '',
    can_apply: Number(lesson.status === 'open' && !closed),
    application_count: applications.length,
    selected_count: applications.filter(isChosen).length,
    ...showFavorite(call, lesson),
    member_id: lesson.ownerId,
    member_name: owner ? storedPersonName(owner) : '',
    created_at: lesson.addedAt,
    updated_at: lesson.editedAt ?? lesson.addedAt,
    ...showBump(lesson),
  }
}

/**
 * `date` is the first of the list, or empty when the rule has none.
 */
const showRule = (rule: DateRule) => ({
  rule_id: rule.id,
  date: rule.dates[0] ?? '',
  date_list: rule.dates,
  custom_amount: rule.amount,
  hiring_count: rule.places,
  state_note: rule.note,
})

export function showLessonDetail(call: Call, lesson: Lesson) {
  // Without a signed-in member this compares with undefined and finds nothing, so `has_applied` is
  // 0 and `my_application` null.
  const own = applicationsTo(call.world, lesson).find(
    ({ applicantId }) => applicantId === call.member?.member_id,
  )
  const [workFrom, workTo] = lesson.hours
  // Missing spans become empty texts, so the clients get the same fields for every lesson.
  const [peakFrom = '', peakTo = ''] = lesson.peak ?? []
  const [breakFrom = '', breakTo = ''] = lesson.rest ?? []
  const row = showLesson(call, lesson)
  return {
    ...row,
    body: lesson.body,
    location_address: lesson.address,
    publisher_name: row.member_name,
    work_start_time: workFrom,
    work_end_time: workTo,
    peak_start_time: peakFrom,
    peak_end_time: peakTo,
    break_start_time: breakFrom,
    break_end_time: breakTo,
    ...showContact(call.world, lesson.ownerId, lesson.contact),
    images: lesson.pictures.map((name) => pictureUrl(call, name)),
    image_paths: lesson.pictures.map((name) => `common/${name}.jpg`),
    video_path: lesson.video ? `video/${lesson.video}` : '',
    ...showVideos(call, lesson),
    day_rules: (lesson.rules ?? []).map(showRule),
    has_applied: Number(Boolean(own)),
    my_application: own ? showApplication(call, own) : null,
  }
}

/**
 * Serves both sides: the contact is the applicant's, while pay, place and post status come from
 * the lesson as it is now, not as it was when applied for.
 */
export function showApplication(call: Call, application: Application) {
  const { listing: lesson, status, availability } = application
  return {
    application_id: application.id,
    application_status: status,
    application_status_label: inLang(call, ...applicationStatuses[status]),
    post_id: lesson.id,
    post_title: lesson.title,
    post_cover: pictureUrl(call, lesson.pictures[0] ?? ''),
    ...showPostStatus(call, lesson),
    recruiter_member_id: lesson.ownerId,
    applicant_member_id: application.applicantId,
    ...showContact(call.world, application.applicantId, application.contact),
    introduction: application.introduction,
    target_work_date: '',
    assigned_work_date: application.date ?? '',
    availability_status: availability,
    availability_status_label: inLang(call, ...availabilities[availability]),
    recruiter_note: application.hostNote ?? '',
    location_text: lesson.region,
    ...showPay(call, lesson),
    created_at: application.createdAt,
  }
}
