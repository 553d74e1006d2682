/*
 * Asks for stars, then for a text, saves both and shows the result. The saved review is first
 * written into the loaded home, so it shows without waiting, and a reload then fetches the
 * backend's own state. A viewer without a session, or one whose session the backend refuses, is
 * sent to the login with the page's address to come back to.
 */
import { redirectToLogin } from '~/common/loginGuard'
import { hasMemberSession } from '~/common/session'
import { isAuthError, v1PostJson } from '~/common/v1Api'
import { mapMemberReview } from '~/data/memberHome'
import { asRecord, numberIn } from '~/data/values'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import type { SellerHome } from './useSellerHome'
import { word } from './words'

const MOST_REVIEWS = 6
const RATINGS = [5, 4, 3, 2, 1]

/** The viewer's stars and words for the member. */
export function useMemberReview(
  { memberProfile, createUpdate, reload }: SellerHome,
  pageUrl: () => string,
) {
  async function saveReview(memberId: number, rating: number, content: string) {
    // Must be made before the request: it notes whose home shows now, and drops the change if
    // another member's home shows when the reply comes.
    const update = createUpdate()
    const params = { target_member_id: memberId, rating, content }
    const reply = await v1PostJson('member_home', 'review_save', params, { withAuth: true })
    const { summary, review } = asRecord(reply.data)
    const written = mapMemberReview(review)
    update((home) => {
      // A review that was saved before under the same id is taken out, so it moves to the front
      // instead of showing twice.
      const others = home.reviews.filter(({ reviewId }) => reviewId !== written.reviewId)
      // Figures that come out as 0 leave the old ones standing, and a reply without a review id
      // leaves the list alone. With six reviews there, a new one pushes out the last.
      return {
        ...home,
        ratingAverage: numberIn(summary, 'rating_average', 'ratingAverage') || home.ratingAverage,
        ratingCount: numberIn(summary, 'rating_count', 'ratingCount') || home.ratingCount,
        reviews: written.reviewId ? [written, ...others].slice(0, MOST_REVIEWS) : home.reviews,
      }
    })
  }

  async function promptMemberReview(memberId: number, rating: number) {
    const content = await platform().feedback.prompt({
      title: t('usedDetail.member.reviewTitle'),
      placeholder: t('usedDetail.member.reviewPlaceholder'),
      confirmText: t('usedDetail.commentSubmit'),
    })
    // Null ends it here, but an empty text does not: the stars are then saved with empty content.
    if (content === null) return
    try {
      await saveReview(memberId, rating, content.trim())
    } catch (failure) {
      if (isAuthError(failure)) redirectToLogin(pageUrl())
      else toast(t('usedDetail.member.reviewFailed'))
      return
    }
    toast(t('usedDetail.member.reviewSuccess'))
    // Stands after the try block, so trouble with the reload is not reported as a review that
    // failed.
    await reload()
  }

  return async function openMemberReview() {
    const { memberId } = memberProfile.value
    if (!memberId) return
    if (!hasMemberSession()) return redirectToLogin(pageUrl())
    const choices = RATINGS.map((rating) => `${rating} ${word('stars')}`)
    // The sheet answers with an index: 1 gives 4 stars. An index outside the list gives undefined,
    // and nothing more is asked.
    const rating = RATINGS[await platform().feedback.actionSheet(choices)]
    if (rating) await promptMemberReview(memberId, rating)
  }
}
