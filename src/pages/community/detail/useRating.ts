/*
 * Keeps the average, the count and the member's own score beside the score that is being chosen.
 * The loaded post fills the first three. `submit` checks that a rating can be given and hands
 * `send` to `run`; `send` then writes the reply into the same refs, from which `summary` takes its
 * text.
 */
import { computed, ref, watch } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import type { CommunityTarget } from '~/config/signals'
import type { PostDetail } from '~/data/community/details'
import { rateCommunityPost } from '~/data/community/feed/actions'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import { localizedText } from '~/components/listing/texts'
import { word } from './words'

/** What everybody thinks of the post, and the one rating that the member can give. */
export function useRating(
  target: () => CommunityTarget | undefined,
  post: () => Pick<PostDetail, 'rating' | 'ratingCount' | 'viewerScore'> | undefined,
  reload: () => unknown,
) {
  const { run, isBusy } = useMemberAction('')
  const average = ref(0)
  const count = ref(0)
  /** The member's own; 0 until it is given. */
  const own = ref(0)
  const chosen = ref(0.5)

  // A post without a rating, or no post at all, sets all three back to 0; `chosen` stays as it is.
  watch(post, (known) => {
    average.value = known?.rating ?? 0
    count.value = known?.ratingCount ?? 0
    own.value = known?.viewerScore ?? 0
  })

  const summary = computed(() => {
    if (own.value) return t('nearbyDetail.ratingScore', { score: own.value.toFixed(1) })
    const score = chosen.value.toFixed(1)
    return localizedText(`已选择 ${score} 分，点提交生效`, `${score}점 선택됨. 제출을 눌러 주세요`)
  })

  async function send(about: CommunityTarget) {
    const reply = await rateCommunityPost({ ...about, score: chosen.value })
    own.value = reply.score
    // The first rating is its own average; of others the reply may not tell.
    average.value = reply.rating || (count.value ? average.value : reply.score)
    // Where the reply gives no count, there is at least the rating just sent: 0 becomes 1.
    count.value = reply.ratingCount || Math.max(1, count.value)
    toast(t('nearbyDetail.ratingSubmitted'))
  }

  return {
    average,
    count,
    own,
    chosen,
    summary,
    isSending: () => isBusy('rate'),
    async submit() {
      const about = target()
      // A score of their own other than 0 ends it here, before any request, so a member rates only
      // once.
      if (!about || own.value) return
      await run('rate', () => send(about), {
        guestText: word('rateGuest'),
        failed: word('rateFailed'),
        renew: reload,
      })
    },
  }
}

export type Rating = ReturnType<typeof useRating>
