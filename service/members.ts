/*
 * Keeps the members of a world and the keys under which they are logged in. A login calls
 * issueKey, later calls turn the key back into a member with memberByKey, and endOtherKeys or
 * expireKeys make keys useless by removing them. A key stores the member's id and not the member,
 * so it leads to the record as it is now. Everything hangs on one state per world, and lookups
 * hand out the stored records themselves.
 */
import { neighbours } from './neighbours'
import { now, stateOf, type World } from './world'

export interface Member {
  member_id: number
  /** Of the account service. */
  uni_uid: string
  /** The account name; for some members their mobile number. */
  member_name: string
  /**
   * May be empty, as may the store name and the avatar.
   */
  nickname: string
  truename: string
  mobile: string
  avatar: string
  password: string
  /**
   * Numbered apart from member_id, so the same number can mean two different members.
   */
  store_id: number
  store_name: string
  /** Chinese name of the city or district. */
  region: string
  lastSeen: number
  /** Has shown who they are. */
  proven?: boolean
}

/**
 * Takes the start of the world so that each lastSeen lies a fixed span before it.
 */
const sampleMembers = (start: number): Member[] => [
  {
    member_id: 101,
    uni_uid: 'u-xiaomei',
    member_name: 'xiaomei',
    nickname: '小梅',
    truename: '林小梅',
    mobile: '13700000101',
    avatar: 'avatar-1',
    password: 'kelmo123',
    store_id: 201,
    store_name: '小梅的闲置',
    region: '延吉 北大区',
    lastSeen: start - 600,
    proven: true,
  },
  {
    member_id: 102,
    uni_uid: 'u-haneul',
    member_name: 'haneul',
    nickname: '하늘',
    truename: '김하늘',
    mobile: '13700000102',
    avatar: 'avatar-7',
    password: 'kelmo123',
    store_id: 202,
    store_name: '하늘상점',
    region: '延吉 公园区',
    lastSeen: start - 3600,
  },
  {
    member_id: 103,
    uni_uid: 'u-13800001234',
    member_name: '13800001234',
    nickname: '',
    truename: '赵明',
    mobile: '13800001234',
    avatar: '',
    password: 'kelmo123',
    store_id: 203,
    store_name: '',
    region: '延吉 河南区',
    lastSeen: start - 7200,
  },
  {
    member_id: 104,
    uni_uid: 'u-13900005678',
    member_name: '13900005678',
    nickname: '',
    truename: '朴民',
    mobile: '13900005678',
    avatar: '',
    password: 'kelmo123',
    store_id: 204,
    store_name: '',
    region: '珲春',
    lastSeen: start - 86400,
  },
  {
    member_id: 105,
    uni_uid: 'u-wang',
    member_name: 'wangshifu',
    nickname: '王师傅',
    truename: '王建国',
    mobile: '13700000105',
    avatar: 'avatar-5',
    password: 'kelmo123',
    // Another member's id on purpose: whoever mixes the two up shows the wrong home.
    store_id: 106,
    store_name: '王师傅代办',
    region: '延吉 铁南区',
    lastSeen: start - 1800,
  },
  {
    member_id: 106,
    uni_uid: 'u-sora',
    member_name: 'sora',
    nickname: '소라',
    truename: '최소라',
    mobile: '13700000106',
    avatar: '',
    password: 'kelmo123',
    store_id: 206,
    store_name: '',
    region: '延吉',
    lastSeen: start - 60,
  },
]

interface MemberState {
  members: Member[]
  /** Whom a key stands for, and which login asked for it. Older ones stay good: syncs overlap. */
  keys: Map<string, { id: number; login: string }>
  /**
   * Only ever goes up, even when keys are removed, so that no number is given out twice in a
   * world.
   */
  lastKey: number
}

/**
 * The samples come before the neighbours, and memberById returns the first match, so ids must
 * differ across both.
 */
export const memberState = stateOf<MemberState>((world) => ({
  members: [...sampleMembers(world.startedAt), ...neighbours(world.startedAt)],
  keys: new Map(),
  lastKey: 0,
}))

/**
 * Returns the stored object, which other code compares by identity and may change; a copy would
 * break that. An unknown id gives undefined.
 */
export function memberById(world: World, id: number): Member | undefined {
  return memberState(world).members.find((member) => member.member_id === id)
}

/**
 * A key that was never issued, or has been removed, gives undefined without a search among the
 * members.
 */
export function memberByKey(world: World, key: string): Member | undefined {
  const issued = memberState(world).keys.get(key)
  return issued && memberById(world, issued.id)
}

export function issueKey(world: World, member: Member, login: string): string {
  const state = memberState(world)
  state.lastKey += 1
  // The counter makes the key unique even for two logins at the same moment; the first key of
  // member 101 starts with member-101-1-.
  const key = `member-${member.member_id}-${state.lastKey}-${now().toString(36)}`
  state.keys.set(key, { id: member.member_id, login })
  return key
}

/** Ends what the member's logins have opened, but for this one. */
export function endOtherKeys(world: World, member: Member, login: string) {
  const { keys } = memberState(world)
  // A Map may lose entries while it is being walked. Several keys can share the login that is
  // spared, and all of those stay.
  for (const [key, issued] of keys) {
    if (issued.id === member.member_id && issued.login !== login) keys.delete(key)
  }
}

export function expireKeys(world: World) {
  // Logs everybody out, while members and the counter stay as they are.
  memberState(world).keys.clear()
}
