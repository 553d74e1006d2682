import { kinds, type KindName } from '~/config/kinds'
import { t, translateText, type TextParams } from './translate'

/** The publish forms share their texts; those of the community say some things in their own words. */
export function publishText(kind: KindName, key: string, params?: TextParams): string {
  const own = `communityPublish.${key}`
  const shared = `publish.${key}`
  const isKnown = (name: string) => translateText(name) !== name
  const isCommunity = kinds[kind].form.startsWith('/pages/community-publish/')
  return t(isCommunity && (isKnown(own) || !isKnown(shared)) ? own : shared, params)
}
