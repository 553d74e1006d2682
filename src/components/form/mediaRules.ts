import type { KindName } from '~/config/kinds'

/** What a form takes. Where the forms differ, the first ones are the rule. */
export interface MediaRules {
  kind: KindName
  /** Photos and the film together. */
  max: 1 | 9
  /** One film may be among them. */
  hasVideo?: boolean
  /** A mixed pick stays in its order; else its film comes first. */
  keepsOrder?: boolean
  /** Films from the album are made smaller too, not only those shot for this post. */
  shrinksAll?: boolean
  /** The tile alone says that an upload has failed. */
  isQuiet?: boolean
}
