import { ref } from 'vue'
import { useBackToClose } from '~/components/backToClose'

/** The page shows the item (0), or the home of its seller (1), which system back leaves first. */
export function useScenes() {
  const sceneIndex = ref(0)
  const backToFeed = () => void (sceneIndex.value = 0)
  useBackToClose(() => sceneIndex.value === 1, backToFeed)
  return { sceneIndex, goMemberHome: () => void (sceneIndex.value = 1), backToFeed }
}

export type Scenes = ReturnType<typeof useScenes>
