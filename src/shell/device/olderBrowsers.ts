/** Lends a web view that was never renewed the words that it lacks. */
function lend(owner: object, name: string, word: PropertyDescriptor) {
  if (!(name in owner)) Object.defineProperty(owner, name, { configurable: true, ...word })
}

lend(Object, 'hasOwn', {
  value: (record: object, name: PropertyKey) => Object.prototype.hasOwnProperty.call(record, name),
})

lend(Array.prototype, 'at', {
  value(this: unknown[], index: number) {
    return this[index < 0 ? this.length + index : index]
  },
})

lend(Array.prototype, 'findLast', {
  value(this: unknown[], isWanted: (item: unknown, index: number, list: unknown[]) => unknown) {
    for (let index = this.length - 1; index >= 0; index--) {
      if (isWanted(this[index], index, this)) return this[index]
    }
  },
})

// Our styles hide what is inert, and panels catch taps and the Tab key; screen readers must be told.
lend(HTMLElement.prototype, 'inert', {
  get(this: HTMLElement) {
    return this.hasAttribute('inert')
  },
  set(this: HTMLElement, isInert: boolean) {
    if (isInert === this.inert) return
    this.toggleAttribute('inert', isInert)
    this.ariaHidden = isInert ? 'true' : null
  },
})
