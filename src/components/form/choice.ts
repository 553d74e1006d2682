/**
 * Pairs a key, a string unless stated otherwise, with a name.
 */
export interface Choice<Key extends string | number = string> {
  key: Key
  name: string
}
