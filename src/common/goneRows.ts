import { watch } from 'vue'
import { platform } from '~/platform/current'
import { usePage } from '~/platform/page'

/**
 * For rows with a button that asks nothing and can't be taken back. On a slow line a row goes late,
 * and the next one moves to its spot, where somebody may be tapping again. `keys` are those of all rows.
 */
export function holdTapsWhenGone(keys: () => readonly unknown[]) {
  const page = usePage()
  watch(
    keys,
    (now, before) => {
      // Whoever has gone on to another page taps there.
      if (page.onTop && before.some((key) => !now.includes(key))) platform().feedback.holdTaps()
    },
    { flush: 'post' },
  )
}
