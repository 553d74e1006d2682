/*
 * Asks for stars, then for words, saves both as a review and shows the result in the loaded home.
 * `writeReview` runs the steps through `run`; `askAndSave` leads the dialogue and `saveReview`
 * sends it. The saved review is put in at once, and a reload then fetches the home again. Stars of
 * a failed attempt stay in `unsent` for the next one.
 */
import type { useMemberAction } from '~/common/memberAction'
import { usePrompt } from '~/common/prompt'
import { saveMemberReview } from '~/data/memberHome'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import type { LoadedHome } from './useMemberHome'
import { word } from './words'

const MOST_REVIEWS = 6
const RATINGS = [5, 4, 3, 2, 1]

/** The viewer's stars and words for the member. */
export function useMemberReview(
  { profile, createUpdate, reload }: LoadedHome,
  { run }: ReturnType<typeof useMemberAction>,
) {
  const ask = usePrompt()
  /** The stars of a review that didn't go through. */
  let unsent = 0

  async function saveReview(memberId: number, rating: number, content: string) {
    const update = createUpdate()
    const saved = await saveMemberReview(memberId, rating, content)
    update((home) => {
      // A changed review comes back under its old id. Taking the old one out first moves it to the
      // top instead of showing it twice.
      const others = home.reviews.filter(({ reviewId }) => reviewId !== saved.review.reviewId)
      return {
        ...home,
        ratingAverage: saved.ratingAverage || home.ratingAverage,
        ratingCount: saved.ratingCount || home.ratingCount,
        reviews: saved.review.reviewId
          ? [saved.review, ...others].slice(0, MOST_REVIEWS)
          : home.reviews,
      }
    })
  }

  async function askAndSave(memberId: number) {
    const choices = RATINGS.map(
      (rating) => `${rating} ${word('stars')}${rating === unsent ? ' ✓' : ''}`,
    )
    // The sheet answers with a position, and `RATINGS` turns it into stars: 0 means 5, 4 means 1.
    // A position outside the list gives undefined and ends the dialogue.
    const rating = RATINGS[await platform().feedback.actionSheet(choices)]
    if (!rating) return
    const question = {
      title: t('usedDetail.member.reviewTitle'),
      placeholder: t('usedDetail.member.reviewPlaceholder'),
      confirmText: t('usedDetail.commentSubmit'),
    }
    const isSaved = await ask(memberId, question, async (content) => {
      // Set before the request, so that it survives a rejection and the next sheet ticks these
      // stars. Success clears it.
      unsent = rating
      await saveReview(memberId, rating, content.trim())
      unsent = 0
      return true
    })
    if (!isSaved) return
    toast(t('usedDetail.member.reviewSuccess'))
    await reload()
  }

  return async function writeReview() {
    const { memberId } = profile.value
    // A member without an id can't be reviewed.
    if (!memberId) return
    await run('review', () => askAndSave(memberId), {
      failed: () => t('usedDetail.member.reviewFailed'),
    })
  }
}
