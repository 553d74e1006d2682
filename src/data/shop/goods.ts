export {
  addGoodsConsult,
  deleteGoodsConsult,
  editGoodsConsult,
  fetchGoodsConsults,
  mapGoodsConsult,
  type ConsultIds,
  type GoodsConsult,
  type NewConsult,
} from './goods/consults'
export {
  fetchGoodsDetail,
  mapGoodsDetail,
  type GoodsSeller,
  type MallGoodsDetail,
} from './goods/detail'
export {
  resolveSkuItemsId,
  type GoodsOptionGroup,
  type GoodsOptions,
  type GoodsSku,
} from './goods/options'
export {
  fetchGoodsReviews,
  mapGoodsReview,
  type GoodsReview,
  type ReviewMediaFile,
  type ReviewStats,
} from './goods/reviews'
