import type { PackageMenuEntry, PackageSubMenuEntry } from '~/data/restaurants/publish'
import { t } from '~/texts/translate'

export const menuText = (name: string) => t(`publish.form.packageMenus.${name}`)

const wrongPicture = ({ picture }: PackageMenuEntry | PackageSubMenuEntry) => {
  if (picture.isUploading) return menuText('imageUploading')
  return picture.fileId ? '' : menuText('imageRequired')
}

/** A dish may be free. */
export const wrongDish = (dish: PackageSubMenuEntry): string =>
  wrongPicture(dish) || (dish.itemName && dish.price ? '' : menuText('subInvalid'))

export const wrongMenu = (menu: PackageMenuEntry): string =>
  wrongPicture(menu) || (menu.menuName && Number(menu.price) > 0 ? '' : menuText('invalid'))

export const hasInvalidPackageMenus = (menus: readonly PackageMenuEntry[]): boolean =>
  menus.some((menu) => wrongMenu(menu) || menu.subMenus.some(wrongDish))

/** What stands under the name of a dish. */
export const formatPackageSubMenuMeta = (dish: PackageSubMenuEntry): string =>
  [dish.qtyText, dish.included && menuText('included'), dish.description]
    .filter(Boolean)
    .join(' · ')
