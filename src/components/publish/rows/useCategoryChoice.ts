import { computed, ref, type Ref } from 'vue'
import { useLatest } from '~/common/loader'
import { fetchHopeAddresses, type FleaCategory } from '~/data/places'
import type { ChosenCategory } from '~/data/usedGoods/publishThing'

const namesOf = (trail: readonly FleaCategory[]) => trail.map(({ name }) => name).join(' / ')

/** A category, found level by level. Each level is asked for once. */
export function useCategoryChoice(chosen: Ref<ChosenCategory>) {
  const levels = new Map<number, Promise<FleaCategory[]>>()

  function fetchLevel(parentId: number): Promise<FleaCategory[]> {
    const known = levels.get(parentId)
    if (known) return known
    const level = fetchHopeAddresses(parentId).then(({ categories }) => categories)
    levels.set(parentId, level)
    level.catch(() => levels.delete(parentId))
    return level
  }

  const isOpen = ref(false)
  const categoryTrail = ref<FleaCategory[]>([])
  const { data, state, load } = useLatest(async (trail: FleaCategory[]) => ({
    trail,
    categories: await fetchLevel(trail.at(-1)?.id ?? 0),
  }))
  const categoryOptions = computed(() => data.value?.categories ?? [])

  async function openCategoryLevel(trail: FleaCategory[]) {
    const level = await load(trail)
    if (level) categoryTrail.value = trail
  }

  function openCategoryPopup() {
    categoryTrail.value = []
    isOpen.value = true
    void openCategoryLevel([])
  }

  /** One whose next level is empty, or can't be had, is a good answer itself. */
  async function selectCategoryOption(category: FleaCategory) {
    const trail = [...categoryTrail.value, category]
    if (category.hasChild) {
      const level = await load(trail)
      if (level?.categories.length) {
        categoryTrail.value = trail
        return
      }
      if (!level && state.value !== 'error') return
    }
    chosen.value = { id: category.id, name: category.name, path: namesOf(trail) }
    isOpen.value = false
  }

  return {
    isOpen,
    state,
    categoryOptions,
    categoryPath: computed(() => namesOf(categoryTrail.value)),
    openCategoryPopup,
    retry: () => openCategoryLevel(categoryTrail.value),
    selectCategoryOption,
    goBackCategoryLevel: () => openCategoryLevel(categoryTrail.value.slice(0, -1)),
  }
}
