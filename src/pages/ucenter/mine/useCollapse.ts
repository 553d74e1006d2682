import { computed, ref } from 'vue'

/** In points: until then the large picture is in sight. */
const BEGINS = 56
const COLLAPSED = 96

/** The head of the tab gives way while the page scrolls: 0 is open, 1 is closed. */
export function useCollapse() {
  const headerProgress = ref(0)
  return {
    headerProgress,
    compactAvatarStyle: computed(() => ({
      opacity: headerProgress.value,
      transform: `translateY(${(1 - headerProgress.value) * 12}px)`,
    })),
    profileAreaStyle: computed(() => ({ opacity: 1 - headerProgress.value })),
    /** In points. */
    onMineScroll(top: number) {
      headerProgress.value = Math.min(1, Math.max(0, (top - BEGINS) / (COLLAPSED - BEGINS)))
    },
  }
}
