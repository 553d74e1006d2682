import type { PackageMenuEntry, PackageSubMenuEntry } from '~/data/restaurants/publish'
import { t } from '~/texts/translate'

export const menuText = (name: string) => t(`publish.form.packageMenus.${name}`)

const wrongPicture = ({ picture }: PackageMenuEntry | PackageSubMenuEntry) => {
  if (picture.isUploading) return menuText('imageUploading')
  return picture.fileId ? '' : menuText('imageRequired')
}

/** A dish may be free. */
const isDishComplete = ({ itemName, price }: PackageSubMenuEntry) => Boolean(itemName && price)
const isMenuComplete = ({ menuName, price }: PackageMenuEntry) => menuName && Number(price) > 0

export const wrongDish = (dish: PackageSubMenuEntry): string =>
  wrongPicture(dish) || (isDishComplete(dish) ? '' : menuText('subInvalid'))

export const wrongMenu = (menu: PackageMenuEntry): string =>
  wrongPicture(menu) || (isMenuComplete(menu) ? '' : menuText('invalid'))

/** Stored menus and dishes may be without a picture: it is asked for only where they are written. */
export const hasInvalidPackageMenus = (menus: readonly PackageMenuEntry[]): boolean =>
  !menus.every((menu) => isMenuComplete(menu) && menu.subMenus.every(isDishComplete))

/** What stands under the name of a dish. */
export const formatPackageSubMenuMeta = (dish: PackageSubMenuEntry): string =>
  [dish.qtyText, dish.included && menuText('included'), dish.description]
    .filter(Boolean)
    .join(' · ')
