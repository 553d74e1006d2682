export const textFields = 'input:not([type="checkbox"]), textarea'

/**
 * Keyboards of phones compose each Korean word until its blank, and Latin words too. Enter that chooses
 * such a word is told by this code alone: `isComposing` is over by then in Safari, and on Android it
 * also holds when somebody taps "send" or "next" on the keyboard.
 */
export const choosesWord = ({ keyCode }: KeyboardEvent) => keyCode === 229

/** For a field that is emptied while somebody types: `v-on="composing"`, and `endWord` before. */
export function useComposition() {
  let field: HTMLElement | undefined

  return {
    composing: {
      compositionstart: ({ target }: Event) => void (field = target as HTMLElement),
      compositionend: () => void (field = undefined),
    },

    /** Else some keyboards write the word again into the emptied field. The keyboard stays open. */
    endWord() {
      const composed = field
      composed?.blur()
      composed?.focus({ preventScroll: true })
    },
  }
}
