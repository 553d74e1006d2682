import { ref } from 'vue'
import { onAppShow } from '~/platform/app'
import { perPhone } from '~/platform/current'

const returns = perPhone(() => {
  const count = ref(0)
  onAppShow(() => void count.value++)
  return count
})

/** The present time, for ages and waits: what draws them is drawn anew when the member comes back to the app. */
export function drawingTime(): number {
  void returns().value
  return Date.now()
}
