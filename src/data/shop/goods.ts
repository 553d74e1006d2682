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
  fetchGoodsReviews,
  mapGoodsReview,
  type GoodsReview,
  type ReviewMediaFile,
  type ReviewStats,
} from './goods/reviews'
