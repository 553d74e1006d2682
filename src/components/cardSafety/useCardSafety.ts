import { reactive, ref } from 'vue'
import { events } from '~/config/signals'
import { isBlockedAuthor } from '~/data/safety/matching'
import { buildSafetyTarget } from '~/data/safety/target'
import { currentViewer } from '~/data/viewer'
import { toast } from '~/platform/feedback'
import { onEvent, onPageUnload } from '~/platform/page'
import { shownWord } from '~/texts/words'
import type { PressHandlers } from '../touch'
import { askToBlock, askToReport } from './questions'
import type { SafetyWords } from './words'

export interface CardSafetyOptions<Card extends object> {
  /** Tells the cards apart. Empty for a card that offers nothing. */
  keyOf: (card: Card) => string
  /** Whose card it is and what it shows, as `data/safety` asks for it. */
  targetOf: (card: Card) => object & { contentType: string }
  /** What reports are filed under; the card's content type unless given. */
  kind?: string
  words: SafetyWords
  /** Cards of blocked authors and reported cards leave every list. */
  filter: () => void
}

/** A finger that still lies on the card when the actions appear mustn't open it on its way up. */
const GUARD_MS = 520

/**
 * Reporting a card or blocking its author, after a long press. A card has
 * `v-press="safety.handlers(card)"`, `@click="safety.takeTap(card) || open(card)"` and, inside its
 * positioned root, `<CardSafety v-if="safety.openKey === card.cardId" :safety="safety" :card="card" />`.
 */
export function useCardSafety<Card extends object>(options: CardSafetyOptions<Card>) {
  const { keyOf, targetOf, kind, words, filter } = options
  const openKey = ref('')
  let guard: ReturnType<typeof setTimeout> | undefined

  function close() {
    openKey.value = ''
  }

  function endGuard() {
    clearTimeout(guard)
    guard = undefined
  }

  function hold(card: Card) {
    // Nobody reports or blocks themselves.
    const { authorId } = buildSafetyTarget(targetOf(card))
    if (currentViewer().ownIds.includes(authorId)) return
    openKey.value = keyOf(card)
    endGuard()
    guard = setTimeout(endGuard, GUARD_MS)
  }

  /** One record a card, or every drawing would bind its card anew. */
  const handlers = new WeakMap<Card, PressHandlers>()
  function handlersOf(card: Card): PressHandlers {
    const known = handlers.get(card)
    if (known) return known
    const created = keyOf(card) ? { hold: () => hold(card) } : {}
    handlers.set(card, created)
    return created
  }

  onEvent(events.authorBlocked, filter)
  onEvent(events.contentReported, filter)
  onPageUnload(endGuard)

  const ask = (question: typeof askToReport | typeof askToBlock, verb: string) => (card: Card) => {
    close()
    const target = targetOf(card)
    return question(target, `${kind ?? target.contentType}_${verb}`, words)
  }

  return reactive({
    /** The card whose two actions show; empty for none. */
    openKey,
    handlers: handlersOf,
    /** Whether the tap is used up: it closed the actions, ended a long press or met a blocked author. */
    takeTap(card: Card): boolean {
      if (openKey.value) {
        close()
        return true
      }
      if (guard !== undefined) {
        endGuard()
        return true
      }
      if (!isBlockedAuthor(targetOf(card))) return false
      filter()
      toast(shownWord(words.blocked))
      return true
    },
    /** For a scroll and a change of tab. */
    close,
    report: ask(askToReport, 'report'),
    block: ask(askToBlock, 'block'),
  })
}
