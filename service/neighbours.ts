import type { Member } from './members'

// Account, nickname, name, portrait, region, minutes since they were last seen
type Row = [string, string, string, number, string, number]

const rows: Row[] = [
  ['jinlaoshi', '金老师', '金英子', 4, '延吉 公园区', 25],
  ['jimin', '지민', '박지민', 12, '延吉 北大区', 8],
  ['daliu', '大刘', '刘洋', 8, '延吉 铁南区', 190],
  ['junho', '준호', '이준호', 2, '延吉 延大区', 45],
  ['doudouma', '豆豆妈', '孙丽', 9, '延吉 北大区', 12],
  ['juzi', '橘子皮', '周橙', 3, '延吉 河南区', 320],
  ['eunji', '은지네', '최은지', 6, '延吉 中心区', 70],
  ['huzi', '虎子', '马虎', 11, '延吉 小营乡', 1500],
]

/** People who live here, too: they join groups, comment and rate. */
export const neighbours = (start: number): Member[] =>
  rows.map(([member_name, nickname, truename, portrait, region, minutes], index) => ({
    member_id: 107 + index,
    uni_uid: `u-${member_name}`,
    member_name,
    nickname,
    truename,
    mobile: `13700000${107 + index}`,
    avatar: `avatar-${portrait}`,
    password: 'kelmo123',
    store_id: 207 + index,
    store_name: '',
    region,
    lastSeen: start - minutes * 60,
  }))
