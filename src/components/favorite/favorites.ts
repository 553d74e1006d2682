import { hasMemberSession } from '~/common/memberSession'
import { addLessonFavorite, checkLessonFavorites, removeLessonFavorite } from '~/data/lessons/calls'
import {
  addGoodsFavorite,
  checkGoodsFavorites,
  favoriteStateFromError,
  removeGoodsFavorite,
} from '~/data/shop/favorites/changes'
import { resolveGoodsFavorite, setGoodsFavoriteState } from '~/data/shop/favorites/states'

/** Where the hearts of one kind of things are kept. */
export interface Favorites {
  add: (id: number) => Promise<unknown>
  remove: (id: number) => Promise<unknown>
  /** Whether it is a favourite; `known` is what the page has been told. Never rejects. */
  check?: (id: number, known: boolean) => Promise<boolean>
  /** Remembers a change that has been made. `record` is the thing as the page shows it. */
  keep?: (id: number, liked: boolean, record?: unknown) => void
  /** The state that a refusal tells of: it had been done already. */
  stateFrom?: (failure: unknown, removing: boolean) => boolean | null
}

/** Used things, restaurants, produce and the shop's goods share one list. */
export const goodsFavorites: Favorites = {
  add: addGoodsFavorite,
  remove: removeGoodsFavorite,
  async check(id, known) {
    if (!hasMemberSession()) return resolveGoodsFavorite(id, known)
    const asked = await checkGoodsFavorites([id]).then(
      (favorites) => favorites.includes(id),
      () => known,
    )
    return resolveGoodsFavorite(id, asked)
  },
  keep: setGoodsFavoriteState,
  stateFrom: favoriteStateFromError,
}

export const lessonFavorites: Favorites = {
  add: addLessonFavorite,
  remove: removeLessonFavorite,
  async check(id, known) {
    if (!hasMemberSession()) return known
    return checkLessonFavorites([id]).then(
      (favorites) => favorites.includes(id),
      () => known,
    )
  },
}
