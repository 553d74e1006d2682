import {
  asRecord,
  fields,
  firstSet,
  numberIn,
  parseJsonArray,
  textIn,
  toNumber,
  type LooseRecord,
} from '../values'

/** A dish of a set menu. */
export interface PensionSubMenu {
  itemName: string
  /** "2 份", "4조각" … */
  qtyText: string
  price: number
  description: string
  imageName: string
  imageUrl: string
  /** In the menu's price. */
  included: boolean
  raw: LooseRecord
}

/** A set menu that guests can order along with their table. */
export interface PensionMenu {
  menuName: string
  price: number
  description: string
  /** The stored file, sent back when the host edits. */
  imageName: string
  imageUrl: string
  subMenus: PensionSubMenu[]
  raw: LooseRecord
}

const mapPicture = (row: unknown) => ({
  imageName: textIn(row, 'image_name', 'imageName'),
  imageUrl: textIn(row, 'image_url', 'imageUrl', 'image_thumb', 'imageThumb'),
})

const mapSubMenu = (row: unknown): PensionSubMenu => ({
  itemName: textIn(row, 'item_name', 'itemName', 'menu_name', 'menuName'),
  qtyText: textIn(row, 'qty_text', 'qtyText', 'quantity_text'),
  price: numberIn(row, 'price', 'display_price'),
  description: textIn(row, 'description', 'desc'),
  ...mapPicture(row),
  included: toNumber(asRecord(row).included, 1) !== 0,
  raw: asRecord(row),
})

export const mapPensionMenu = (row: unknown): PensionMenu => ({
  menuName: textIn(row, 'menu_name', 'menuName', 'item_name', 'itemName'),
  price: numberIn(row, 'price', 'menu_price', 'display_price'),
  description: textIn(row, 'description', 'desc'),
  ...mapPicture(row),
  subMenus: parseJsonArray(firstSet(...fields(row, 'sub_menus', 'subMenus', 'items'))).map(
    mapSubMenu,
  ),
  raw: asRecord(row),
})
