/*
 * Puts the lesson actions together: browsing for everybody, and for members their own posts, the
 * applications sent and received, and status changes. Handlers find the lesson in the world's
 * state, change that object in place and answer through the functions in `show`. The host's choice
 * in `update_application_status` sets the date that `update_availability` later needs.
 */
import { days, dayText } from '../days'
import { bump, findListing, findOwn, ownedBy, wanted } from '../listings'
import { notify, titled } from '../notices'
import { members, ok, open, paged, refuse, text, type Actions, type Call } from '../wire'
import { now } from '../world'
import { applicantActions } from './applying'
import { applicationsTo, isListed, lessons, type Lesson } from './lessons'
import { publishActions } from './publish'
import {
  applicationStatuses,
  isApplicationStatus,
  isPostStatus,
  showApplication,
  showLesson,
  showLessonDetail,
  showPostStatus,
} from './show'

/**
 * Serves visitors and members alike, and each request counts as a view, the owner's too.
 */
function showOne(call: Call) {
  const lesson = findListing(call, lessons(call.world).list)
  lesson.views += 1
  return { data: { lesson_info: showLessonDetail(call, lesson) } }
}

/** Applicants are only asked about a day, so there has to be one. */
function nextDate({ rules = [] }: Lesson): string {
  const today = dayText(now())
  const planned = rules.flatMap(({ dates }) => dates).sort()
  // Dates are compared as text, and today does not count: with 05-03, 05-08 and 05-12 planned, on
  // 05-08 it gives 05-12. With none left it takes the day of `now() + days`.
  return planned.find((date) => date > today) ?? dayText(now() + days)
}

export const lessonActions: Actions = {
  ...publishActions,
  ...applicantActions,

  'lesson/listings': open((call) => {
    const payMode = text(call, 'salary_mode')
    // An empty pay mode matches all. Full and closed lessons stay in, paused ones drop out.
    const listed = lessons(call.world).list.filter(
      (lesson) => isListed(lesson) && (!payMode || lesson.payMode === payMode),
    )
    return paged(call, 'items_list', wanted(call, listed), (row) => showLesson(call, row))
  }),

  'lesson/detail': open(showOne),
  'member_lesson/detail': members(showOne),

  'member_lesson/host_posts': members((call, member) => {
    const own = ownedBy(member, lessons(call.world).list)
    return { data: { items_list: own.map((row) => showLesson(call, row)) } }
  }),

  'member_lesson/my_applications': members((call, member) => {
    // `filter` makes a new array, so sorting leaves the stored order alone. Applications hold
    // their lesson, so those for a deleted one still show.
    const made = lessons(call.world)
      .applications.filter(({ applicantId }) => applicantId === member.member_id)
      .sort((one, other) => other.createdAt - one.createdAt)
    return { data: { application_list: made.map((row) => showApplication(call, row)) } }
  }),

  'member_lesson/host_applications': members((call, member) => {
    const lesson = findOwn(call, member, lessons(call.world).list)
    const received = applicationsTo(call.world, lesson)
    return {
      data: {
        // The whole post: its times and dates stand over the applications.
        post_info: showLessonDetail(call, lesson),
        application_list: received.map((row) => showApplication(call, row)),
      },
    }
  }),

  'member_lesson/update_application_status': members((call, member) => {
    const lesson = findOwn(call, member, lessons(call.world).list)
    // Searched among this lesson's applications, so an id that belongs to another lesson is not
    // found.
    const application = applicationsTo(call.world, lesson).find(
      ({ id }) => id === Number(text(call, 'application_id')),
    )
    if (!application) return refuse('找不到这个报名', '신청을 찾을 수 없어요')
    const status = text(call, 'application_status')
    if (!isApplicationStatus(status)) return refuse('状态不正确', '상태가 올바르지 않아요')
    if (status === 'selected') {
      // The day sent comes first, then the one already offered, then the next planned one.
      const date = text(call, 'assigned_work_date') || application.date || nextDate(lesson)
      // Has to compare before the date is overwritten. A new day voids the applicant's earlier
      // answer, while choosing again with the same day keeps it.
      if (date !== application.date) application.availability = 'unknown'
      application.date = date
      application.hostNote = text(call, 'recruiter_note')
    }
    application.status = status
    notify(call.world, application.applicantId, {
      category: 'system',
      by: member.member_id,
      title: titled(lesson.title, '{}的报名', '{} 신청'),
      preview: applicationStatuses[status],
      url: '/pages/lesson/manage?tab=guest',
      image: lesson.pictures[0],
    })
    return ok
  }),

  'member_lesson/update_post_status': members((call, member) => {
    // The whole state is held, not just `list`, because deleting assigns a new array to it.
    const kept = lessons(call.world)
    const lesson = findOwn(call, member, kept.list)
    const status = text(call, 'post_status')
    // `deleted` is no stored status, so it has to be handled before `isPostStatus` would refuse
    // it.
    if (status === 'deleted') {
      kept.list = kept.list.filter((each) => each !== lesson)
      return ok
    }
    if (!isPostStatus(status)) return refuse('状态不正确', '상태가 올바르지 않아요')
    lesson.status = status
    return { data: showPostStatus(call, lesson) }
  }),

  'member_lesson/bump_post': members((call, member) => {
    const lesson = findOwn(call, member, lessons(call.world).list)
    return { data: bump(lesson, lesson.status === 'open') }
  }),
}
