import { pictureUrl } from '../files'
import { both, number, open, type Actions } from '../wire'

export const brands = [
  { id: 1, name: both('暖居', '온집'), picture: 'rice-cooker-1' },
  { id: 2, name: both('山茶', '동백'), picture: 'shampoo-1' },
] as const

export const brandName = (id?: number) => brands.find((brand) => brand.id === id)?.name ?? ''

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
