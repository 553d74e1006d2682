import { kindPage } from '~/common/routes'
import { lessonFavorites } from '~/components/favorite/favorites'
import { useListingSlides } from '~/components/hero/useListingSlides'
import { useListingDetail } from '~/components/listing/useListingDetail'
import { useListingHeart } from '~/components/listing/useListingHeart'
import { fetchLessonDetail } from '~/data/lessons/calls'

/** The lesson that the page shows, with its pictures and its heart. */
export function useLesson() {
  const { id, detail, state, reload } = useListingDetail('post_id', fetchLessonDetail)
  const pageUrl = () => kindPage('lesson', id.value)
  return {
    id,
    detail,
    state,
    reload,
    pageUrl,
    // Whatever their names say: nothing stands in for what a teacher hasn't added.
    ...useListingSlides(
      () => detail.value,
      () => false,
    ),
    heart: useListingHeart(detail, { id: () => id.value, pageUrl, favorites: lessonFavorites }),
  }
}
