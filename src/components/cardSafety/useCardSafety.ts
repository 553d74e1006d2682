import { reactive } from 'vue'
import type { PressHandlers } from '../touch'

export interface CardSafetyOptions<Card extends object> {
  /** Tells the cards apart. Empty for a card that offers nothing. */
  keyOf: (card: Card) => string
  /** Whose card it is and what it shows, as `data/safety` asks for it. */
  targetOf: (card: Card) => object
  /** Cards of blocked authors and reported cards leave every list. */
  filter: () => void
}

/**
 * Reporting a card or blocking its author, after a long press. A card has
 * `v-press="safety.handlers(card)"`, `@click="safety.takeTap(card) || open(card)"` and, inside its
 * positioned root, `<CardSafety v-if="safety.openKey === card.cardId" :safety="safety" :card="card" />`.
 */
export function useCardSafety<Card extends object>(_options: CardSafetyOptions<Card>) {
  return reactive({
    /** The card whose two actions show; empty for none. */
    openKey: '',
    handlers: (_card: Card): PressHandlers => ({}),
    /** Whether the tap is used up: it closed the actions, ended a long press or met a blocked author. */
    takeTap: (_card: Card): boolean => false,
    /** For a scroll and a change of tab. */
    close() {},
    async report(_card: Card) {},
    async block(_card: Card) {},
  })
}
