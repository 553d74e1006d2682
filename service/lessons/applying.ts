/*
 * Lets a signed-in member apply for a lesson, answer the day a host offers, and keep lessons as
 * favourites. An application starts as `pending` with availability `unknown`; once
 * `update_application_status` has made it `selected` with a date, the applicant can answer.
 * Applying and answering each send the host a notice.
 */
import { save, savedAmong, unsave } from '../favorites'
import { findListing, sentContact } from '../listings'
import { notify, titled } from '../notices'
import { members, number, ok, refuse, text, type Actions } from '../wire'
import { now } from '../world'
import { applicationsTo, isFull, lessons } from './lessons'
import { availabilities } from './show'

export const applicantActions: Actions = {
  'member_lesson/apply': members((call, member) => {
    const { list, applications } = lessons(call.world)
    const lesson = findListing(call, list)
    const isMine = lesson.ownerId === member.member_id
    // An earlier application counts whatever its status, so a rejected applicant cannot apply
    // again.
    const hasApplied = applicationsTo(call.world, lesson).some(
      ({ applicantId }) => applicantId === member.member_id,
    )
    // `refuse` throws, so the checks need no return and nothing is stored unless all four pass.
    if (isMine) refuse('这是你自己的课程', '직접 올린 수업이에요')
    if (hasApplied) refuse('你已经报过名了', '이미 신청한 수업이에요')
    if (lesson.status !== 'open') refuse('这门课现在不招生', '지금은 모집하지 않는 수업이에요')
    if (isFull(call.world, lesson)) refuse('名额已经满了', '자리가 모두 찼어요')
    const contact = sentContact(call)
    // The new id is one above the highest, so ids 1 and 4 give 5; the 0 makes the first one 1.
    // `listing` holds the lesson itself, because `applicationsTo` compares by identity.
    applications.push({
      id: 1 + Math.max(0, ...applications.map(({ id }) => id)),
      listing: lesson,
      applicantId: member.member_id,
      status: 'pending',
      contact,
      introduction: text(call, 'introduction'),
      availability: 'unknown',
      createdAt: now(),
    })
    notify(call.world, lesson.ownerId, {
      category: 'system',
      by: member.member_id,
      title: titled(lesson.title, '有人报名{}', '{} 신청이 들어왔어요'),
      preview: text(call, 'introduction') || contact.name,
      url: `/pages/lesson/manage?post_id=${lesson.id}`,
      image: lesson.pictures[0],
    })
    return ok
  }),

  /** Whether the applicant can come on the day that the host has chosen. */
  'member_lesson/update_availability': members((call, member) => {
    // Both have to match, so the number of someone else's application gets the same refusal as one
    // that does not exist.
    const application = lessons(call.world).applications.find(
      ({ id, applicantId }) =>
        id === number(call, 'application_id') && applicantId === member.member_id,
    )
    if (!application) return refuse('找不到这个报名', '신청을 찾을 수 없어요')
    if (application.status !== 'selected' || !application.date) {
      refuse('老师还没有安排日期', '아직 수업일이 정해지지 않았어요')
    }
    const answer = text(call, 'availability_status')
    // `unknown` is a stored state but no answer, so it is refused too.
    if (answer !== 'available' && answer !== 'unavailable') {
      return refuse('状态不正确', '상태가 올바르지 않아요')
    }
    application.availability = answer
    const { listing } = application
    notify(call.world, listing.ownerId, {
      category: 'system',
      by: member.member_id,
      title: titled(listing.title, '{}的报名人答复了', '{} 신청자가 답했어요'),
      preview: availabilities[answer],
      url: `/pages/lesson/manage?post_id=${listing.id}`,
      image: listing.pictures[0],
    })
    return ok
  }),

  'member_lesson/favorite_check': members((call, member) => savedAmong(call, member, 'post_ids')),

  'member_lesson/favorite_add': members((call, member) => {
    save(call.world, member, findListing(call, lessons(call.world).list).id)
    return ok
  }),

  'member_lesson/favorite_del': members((call, member) => {
    // The number is passed on as sent, without looking for the lesson, which may have been deleted
    // by now.
    unsave(call.world, member, number(call, 'post_id'))
    return ok
  }),
}
