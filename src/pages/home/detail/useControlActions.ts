import { platform } from '~/platform/current'

export type ControlAction = 'member' | 'like' | 'buy'

/** In milliseconds: how long the same action on the same item counts as the same tap. */
const REPEAT: Readonly<Record<ControlAction, number>> = { member: 900, like: 360, buy: 900 }
const CLICK_AFTER_TOUCH = 8000

interface Run {
  key: string
  at: number
}

/**
 * The bottom bar of the item page acts as soon as a finger touches it. The click that a browser sends
 * after the touch, and a finger that trembles, run nothing a second time.
 */
export function useControlActions(
  itemId: () => number | undefined,
  actions: Readonly<Record<ControlAction, () => unknown>>,
) {
  let last: Run | undefined
  let lastTouch: Run | undefined

  function runControlAction(action: ControlAction, source: 'touch' | 'click') {
    const now = Date.now()
    const key = `${action}:${itemId() ?? ''}`
    const isRecent = (run: Run | undefined, ms: number) => run?.key === key && now - run.at < ms
    if (source === 'click' && isRecent(lastTouch, CLICK_AFTER_TOUCH)) return
    if (isRecent(last, REPEAT[action])) return

    last = { key, at: now }
    if (source === 'touch') lastTouch = last
    if (action !== 'buy') platform().feedback.hideToast()
    actions[action]()
  }

  const listenersOf = (action: ControlAction) => ({
    touchstart(event: TouchEvent) {
      // No scroll begins here, and no click lands on what has slid in by then.
      if (event.cancelable) event.preventDefault()
      runControlAction(action, 'touch')
    },
    click: () => runControlAction(action, 'click'),
  })

  return {
    runControlAction,
    /** For `v-on` of each control. */
    listeners: {
      member: listenersOf('member'),
      like: listenersOf('like'),
      buy: listenersOf('buy'),
    },
  }
}

export type ControlListeners = ReturnType<typeof useControlActions>['listeners']
