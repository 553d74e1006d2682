/*
 * Holds the fixed table of brands, which articles refer to by id, and serves the recommended ones
 * in table order.
 */
import { pictureUrl } from '../files'
import { both, number, open, type Actions } from '../wire'

export const brands = [
  { id: 1, name: both('暖居', '온집'), picture: 'rice-cooker-1' },
  { id: 2, name: both('山茶', '동백'), picture: 'shampoo-1' },
  { id: 3, name: both('远山', '먼산'), picture: 't-shirt-2' },
  { id: 4, name: both('江边跑', '강변런'), picture: 'shoes-2' },
  { id: 5, name: both('听风', '바람소리'), picture: 'headphones-1' },
  { id: 6, name: both('木朵', '나무송이'), picture: 'toy-blocks-1' },
  { id: 7, name: both('海兰田', '해란들'), picture: 'rice-sack-1' },
  { id: 8, name: both('松花蜜', '솔꽃꿀'), picture: 'honey-1' },
] as const

/**
 * Gives empty text for an article without a brand or with an unknown id, so callers need no check
 * of their own.
 */
export const brandName = (id?: number) => brands.find((brand) => brand.id === id)?.name ?? ''

/**
 * A limit that reads as 0 becomes 12, which with eight entries means the whole table.
 */
export const brandActions: Actions = {
  'brand/recommend_list': open((call) => ({
    data: {
      brand_list: brands.slice(0, number(call, 'limit') || 12).map((brand) => ({
        brand_id: brand.id,
        brand_name: brand.name,
        brand_pic: pictureUrl(call, brand.picture),
      })),
    },
  })),
}
