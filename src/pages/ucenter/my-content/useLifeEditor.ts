import { computed, reactive, ref, type Ref } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import { useForm } from '~/components/form/useForm'
import { events } from '~/config/signals'
import { localizePlace } from '~/data/bilingual'
import { fetchPostDetail } from '~/data/community/details'
import { updateNeighborhoodLifePost } from '~/data/community/ownPosts'
import { emitEvent } from '~/platform/bus'
import { toast } from '~/platform/feedback'
import { onEvent } from '~/platform/page'
import { t } from '~/texts/translate'
import type { ContentCard } from './cards'

const emptyForm = { title: '', body: '', place: '' }

/** Changes a post of the neighbourhood above the list in which it stands. */
export function useLifeEditor(cards: Ref<readonly ContentCard[]>, pageUrl: () => string) {
  const { run } = useMemberAction(pageUrl)
  const edited = ref<ContentCard>()
  const form = reactive({ ...emptyForm })
  const shown = ref(false)

  async function save(card: ContentCard) {
    const { title, body } = form
    const { post } = card
    const written = post?.place ?? ''
    // The form shows the place in the member's language; unchanged, it stays as it was written.
    const place = form.place === localizePlace(written) ? written : form.place
    await updateNeighborhoodLifePost({
      article_id: card.id,
      title,
      body,
      location: place,
      class_id: post?.classId ?? 0,
    })
    const target = { targetType: 'life', targetId: card.id }
    emitEvent(events.communityPost, { ...target, title, desc: body, place })
    shown.value = false
    toast(t('mine.myContent.saved'), { icon: 'success' })
  }

  // The post's own page opens this editor above itself: the list that led there hears of the change, too.
  onEvent(events.communityPost, ({ targetId, title, desc, place }) => {
    const text = { title, desc, body: desc, content: desc, place }
    cards.value = cards.value.map((card) =>
      card.kind === 'lifePost' && card.id === targetId
        ? { ...card, title, line: desc, post: card.post && { ...card.post, ...text } }
        : card,
    )
  })

  const { messages, busy, submit } = useForm({
    check: () => ({
      title: form.title ? '' : t('mine.myContent.titleRequired'),
      place: form.place ? '' : t('publish.form.placeholders.tradeLocation'),
      body: form.body ? '' : t('mine.myContent.descLabel'),
    }),
    send: async () => {
      const card = edited.value
      if (card) await run('save', () => save(card))
    },
  })

  return {
    form,
    messages,
    busy,
    submit,
    /** Stays open while it saves. */
    isOpen: computed({
      get: () => shown.value,
      set: (open) => {
        if (!busy.value) shown.value = open
      },
    }),
    /** What the editor shows and leaves as it is. */
    category: computed(() => edited.value?.post?.className || t('communityUI.sections.life')),
    images: computed(() => edited.value?.post?.images ?? []),

    async open(card: ContentCard) {
      await run('open', async () => {
        // Lists can leave the text out: its first line, saved, would be all that is left of it.
        const body = card.post?.body || (await fetchPostDetail('lifePost', card.id)).text
        Object.assign(form, {
          title: card.title,
          body,
          place: localizePlace(card.post?.place ?? ''),
        })
        edited.value = card
        shown.value = true
      })
    },
  }
}

export type LifeEditor = ReturnType<typeof useLifeEditor>
