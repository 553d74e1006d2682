import { shopItemPage, shopSearchPage } from '~/common/routes'
import { getApiBase } from '~/common/v1/address'
import type { MallBanner } from '~/data/shop/catalogue/banners'
import { platform } from '~/platform/current'

const siteRoot = () => getApiBase().replace(/\/v1\/?$/i, '')

/** An address without a host belongs to the shop's own site. */
const outside = (address: string) =>
  /^https?:\/\//i.test(address) ? address : `${siteRoot()}/${address.replace(/^\/+/, '')}`

const eventPage = (id: string) =>
  `${siteRoot()}/mobile/index.php?_Action=index&_Method=special&type=html&special_id=${id}`

/** Where a banner leads; nowhere when its data says nothing. Many web pages stay blank in a frame. */
export async function openBanner({ actionType, actionData }: MallBanner): Promise<void> {
  const { router, clipboard } = platform()
  const data = actionData.trim()
  const id = Number(data)
  if (actionType === 'items' && id > 0) await router.openPage(shopItemPage(id))
  if (actionType === 'special' && id > 0) clipboard.openLink(eventPage(data))
  if (actionType === 'keyword' && data) await router.openPage(shopSearchPage({ keyword: data }))
  if (actionType === 'url' && data) clipboard.openLink(outside(data))
}
