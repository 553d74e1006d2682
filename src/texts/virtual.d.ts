/**
 * Tells TypeScript that a `virtual:messages/` import has a text tree as its default export, which
 * `loadLanguage` relies on.
 */
declare module 'virtual:messages/*' {
  // The type is imported inline because an import at the top would turn the file into a module and
  // this declaration into an augmentation.
  const messages: import('./pairs').TextTree
  export default messages
}
