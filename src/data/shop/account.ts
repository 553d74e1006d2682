export { fetchAddressList, SELECTED_MALL_ADDRESS_KEY, type MallAddress } from './account/addresses'
export { fetchMyConsults, type MyConsultItem } from './account/consults'
export {
  emptyFundLogOnParseError,
  fetchFundLog,
  mergeFundLogGroups,
  type FundLog,
  type FundLogEntry,
  type FundLogGroup,
  type FundLogPage,
} from './account/funds'
export {
  fetchPointsRule,
  localizePointsLogEntry,
  POINTS_STAGE_LABELS,
  type PointsLogEntry,
  type PointsRule,
} from './account/points'
export { fetchMemberCenterSummary, type MemberCenterSummary } from './account/summary'
export {
  fetchVouchers,
  fetchVoucherTemplates,
  type Voucher,
  type VoucherPage,
  type VoucherTemplate,
} from './account/vouchers'
export { fetchAreaList, type AreaRow } from './areas'
