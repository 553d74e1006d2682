import { hasHangul, isKorean } from '~/texts/locale'
import {
  asRecord,
  fields,
  firstPresent,
  firstText,
  isRecord,
  numberIn,
  numberOrDefault,
  textIn,
  toBool,
  type LooseRecord,
} from '~/data/values'
import { resolveUploadUrl } from '~/data/media'
import { requestMallApi } from '../request'
import { keyedRowsIn, rowsIn } from '../rows'

/** How members earn points. */
export interface PointsRule {
  pointsEnabled: boolean
  pointsReg: number
  pointsLogin: number
  pointsComments: number
  pointsOrderRate: number
  pointsOrderMax: number
}

export async function fetchPointsRule(): Promise<PointsRule> {
  const { data } = await requestMallApi('member_points', 'points_rule', {}, { auth: true })
  const { rules, setting } = asRecord(data)
  const sent = [rules, setting].find(isRecord) ?? data
  const number = (...names: string[]) => numberOrDefault(firstPresent(...fields(sent, ...names)))
  return {
    pointsEnabled: number('points_isuse', 'pointsEnabled') === 1,
    pointsReg: number('points_reg', 'pointsReg'),
    pointsLogin: number('points_login', 'pointsLogin'),
    pointsComments: number('points_comments', 'pointsComments'),
    pointsOrderRate: number('points_orderrate', 'pointsOrderRate'),
    pointsOrderMax: number('points_ordermax', 'pointsOrderMax'),
  }
}

type Language = 'zh' | 'ko'

/** What points are given or taken for. */
const POINTS_STAGE_LABELS: Readonly<Record<string, Readonly<Record<Language, string>>>> = {
  regist: { zh: '会员注册', ko: '회원가입' },
  login: { zh: '登录', ko: '로그인' },
  comments: { zh: '商品评价', ko: '상품평' },
  order: { zh: '订单消费', ko: '주문소비' },
  system: { zh: '积分管理', ko: '포인트 관리' },
  pointorder: { zh: '积分商城消耗积分', ko: '포인트몰 포인트 소비' },
  app: { zh: '积分兑换', ko: '포인트 교환' },
  signin: { zh: '每日签到', ko: '매일 출석' },
  other: { zh: '积分变动', ko: '포인트 변동' },
}

interface NumberedStage {
  numberFields: string[]
  /** What stands before and after the number. */
  zh: [string, string]
  ko: [string, string]
}

const NUMBERED_STAGES: Readonly<Record<string, NumberedStage>> = {
  order: {
    numberFields: ['order_sn', 'ordersn', 'orderNo'],
    zh: ['订单', '消费'],
    ko: ['주문', '소비'],
  },
  pointorder: {
    numberFields: ['point_ordersn', 'pointOrderSn', 'point_ordersn_text'],
    zh: ['积分商城订单', '消耗积分'],
    ko: ['포인트몰정보', '에 포인트 소비'],
  },
}

const between = (text: string, [before, after]: [string, string]): string =>
  new RegExp(`${before}(.*?)${after}`).exec(text)?.[1]?.trim() ?? ''

/** The text of an entry as its stage alone gives it. */
function stageText(entry: LooseRecord, language: Language): string {
  const stage = (textIn(entry, 'pl_stage', 'stage') || 'other').toLowerCase()
  const numbered = NUMBERED_STAGES[stage]
  if (numbered) {
    const text = firstText(...fields(entry, 'pl_desc', 'pl_desc_zh', 'pl_desc_ko'))
    const number =
      firstText(...fields(entry, ...numbered.numberFields)) ||
      between(text, numbered.zh) ||
      between(text, numbered.ko)
    if (number) return numbered[language].join(number)
  }
  return (POINTS_STAGE_LABELS[stage] ?? POINTS_STAGE_LABELS.other)?.[language] ?? ''
}

export interface PointsLogEntry {
  pl_stage: string
  pl_desc: string
  /** In the language in force. */
  pl_desc_text: string
  pl_desc_zh: string
  pl_desc_ko: string
  /** As sent. */
  pl_points: string
  pl_addtime: number
  raw: LooseRecord
}

export function localizePointsLogEntry(source: unknown): PointsLogEntry {
  const entry = asRecord(source)
  const general = firstText(...fields(entry, 'pl_desc_text', 'pl_desc', 'stagetext'))
  const zh = firstText(...fields(entry, 'pl_desc_zh', 'pl_desc_cn', 'pl_desc_chs'))
  // Without a field of its own, a Korean text stands in the general one.
  const ko =
    firstText(...fields(entry, 'pl_desc_ko', 'pl_desc_kr')) || (hasHangul(general) ? general : '')

  const shown = isKorean() ? ko || general || zh : zh || general || ko
  const isReadable = shown && (isKorean() || !hasHangul(shown))
  return {
    pl_stage: textIn(entry, 'pl_stage'),
    pl_desc: textIn(entry, 'pl_desc'),
    pl_desc_text: isReadable ? shown : stageText(entry, isKorean() ? 'ko' : 'zh'),
    pl_desc_zh: zh || stageText(entry, 'zh'),
    pl_desc_ko: ko || stageText(entry, 'ko'),
    pl_points: firstText(entry.pl_points),
    pl_addtime: numberIn(entry, 'pl_addtime'),
    raw: entry,
  }
}

export async function fetchPointsLog(page = 1) {
  const params = { curpage: page }
  const reply = await requestMallApi('member_points', 'pointslog', params, { auth: true })
  return {
    list: rowsIn(reply.data, 'log_list', 'list').map(localizePointsLogEntry),
    hasmore: toBool(reply.hasmore),
  }
}

/** What the shop gives for points. */
export interface PointGift {
  id: number
  title: string
  image: string
  points: number
  stock: number
}

const giftFields = (name: string, ...others: string[]) => [
  ...['pitems', 'pgoods', 'pointprod'].map((start) => `${start}_${name}`),
  ...others,
]

function mapGift(row: unknown): PointGift {
  // A 0 counts: what is sold out can have another number in another field.
  const number = (...names: string[]) => numberOrDefault(firstPresent(...fields(row, ...names)))
  return {
    id: number(...giftFields('id', 'goods_id', 'items_id', 'id')),
    title: textIn(row, ...giftFields('name', 'goods_name', 'items_name', 'title')),
    image: resolveUploadUrl(
      textIn(
        row,
        'pitems_image',
        'pitems_image_small',
        ...giftFields('image', 'goods_image', 'image', 'pic'),
      ),
    ),
    points: number(...giftFields('points', 'points', 'point', 'exchange_points')),
    stock: number(...giftFields('storage', 'storage', 'stock', 'goods_storage')),
  }
}

export async function fetchGifts(page = 1, onlyAvailable = false) {
  const reply = await requestMallApi('points', 'get_gifts', {
    curpage: page,
    order: '',
    isable: Number(onlyAvailable),
  })
  return {
    list: keyedRowsIn(reply.data, 'pointprod_list', 'list')
      .map(mapGift)
      .filter(({ id }) => id > 0),
    hasmore: toBool(reply.hasmore),
  }
}
