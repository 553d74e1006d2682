import { computed, shallowRef } from 'vue'
import { fallbackRegionTree } from '~/data/knownRegions'
import { loadRegionTree, localizeRegionTree, type RegionNode } from '~/data/regions'
import { shownLocale } from '~/texts/locale'

/** Cities with their districts, in the language of the screen. The built-in ones stand in at first. */
export function useRegions() {
  const tree = shallowRef<readonly RegionNode[]>(fallbackRegionTree)
  void loadRegionTree().then((loaded) => {
    tree.value = loaded
  })
  return computed(() => localizeRegionTree(tree.value, shownLocale.value))
}
