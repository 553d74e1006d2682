import { computed, ref, shallowRef, type Ref } from 'vue'
import { useTurns, type LoadState } from '~/common/loader'
import { fetchHopeAddresses, type FleaCategory } from '~/data/places'
import type { ChosenCategory } from '~/data/usedGoods/publishThing'

interface Level {
  /** Whose categories these are; nothing for the top. */
  category?: FleaCategory
  options: readonly FleaCategory[]
}

/** A category, found level by level. Each level is asked for once. */
export function useCategoryChoice(chosen: Ref<ChosenCategory>) {
  const known = new Map<number, Promise<FleaCategory[]>>()

  function fetchLevel(parentId: number): Promise<FleaCategory[]> {
    const level =
      known.get(parentId) ?? fetchHopeAddresses(parentId).then(({ categories }) => categories)
    known.set(parentId, level)
    level.catch(() => known.delete(parentId))
    return level
  }

  const turns = useTurns()
  const isOpen = ref(false)
  const state = ref<LoadState>('idle')
  const levels = shallowRef<readonly Level[]>([])

  const pathTo = (category?: FleaCategory) =>
    [...levels.value.map((level) => level.category), category]
      .flatMap((each) => each?.name ?? [])
      .join(' / ')

  /** Whether there is anything below; nothing when nobody waits for it any more. */
  async function enter(category?: FleaCategory): Promise<boolean | undefined> {
    const isNewest = turns.next()
    state.value = 'loading'
    const options = await fetchLevel(category?.id ?? 0).catch(() => undefined)
    if (!isNewest()) return undefined
    state.value = options ? 'done' : 'error'
    if (options?.length) levels.value = [...levels.value, { category, options }]
    return Boolean(options?.length)
  }

  function openCategoryPopup() {
    levels.value = []
    isOpen.value = true
    void enter()
  }

  function closeCategoryPopup() {
    turns.cancel()
    isOpen.value = false
  }

  /** One whose next level is empty, or can't be had, is a good answer itself. */
  async function selectCategoryOption(category: FleaCategory) {
    if (category.hasChild && (await enter(category)) !== false) return
    chosen.value = { id: category.id, name: category.name, path: pathTo(category) }
    closeCategoryPopup()
  }

  /** From the top it closes the sheet, as two quick steps mean it. */
  function goBackCategoryLevel() {
    if (levels.value.length < 2) return closeCategoryPopup()
    turns.cancel()
    levels.value = levels.value.slice(0, -1)
  }

  return {
    isOpen,
    state,
    categoryOptions: computed(() => levels.value.at(-1)?.options ?? []),
    categoryPath: computed(() => pathTo()),
    openCategoryPopup,
    closeCategoryPopup,
    retry: () => enter(),
    selectCategoryOption,
    goBackCategoryLevel,
  }
}
