/*
 * Pairs for finding members and for adding, naming, blocking and deleting friends. Deleting and
 * blocking each have a title and a question, so that both can be confirmed first.
 */
import type { TextPairs } from '../pairs'

/**
 * `title` and `entry` read the same but are separate keys: a new wording for one leaves the other
 * as it is.
 */
export const friendManage = {
  title: ['好友管理', '친구관리'],
  subtitle: ['搜索会员，添加和管理好友', '회원을 검색해 친구로 추가하고 관리하세요'],
  entry: ['好友管理', '친구관리'],
  entryDesc: ['添加、备注、屏蔽', '추가·별칭·차단'],
  searchPlaceholder: ['搜索会员', '회원 검색'],
  searchRequired: ['请输入搜索关键词', '검색어를 입력해 주세요'],
  searchResult: ['搜索结果', '검색 결과'],
  myFriends: ['我的好友', '내 친구'],
  empty: ['还没有好友，搜索会员来添加吧', '아직 친구가 없습니다. 회원을 검색해 추가해 보세요'],
  add: ['加好友', '친구 추가'],
  added: ['已添加', '추가됨'],
  blocked: ['已屏蔽', '차단됨'],
  addSuccess: ['已添加好友', '친구로 추가했습니다'],
  addFailed: ['添加好友失败，请重试', '친구를 추가하지 못했습니다. 다시 시도해 주세요'],
  aliasTitle: ['设置备注名', '별칭 설정'],
  aliasPlaceholder: ['备注名仅自己可见', '별칭은 나에게만 보입니다'],
  deleteTitle: ['删除好友', '친구 삭제'],
  deleteConfirm: ['确定删除这位好友吗？', '이 친구를 삭제할까요?'],
  blockTitle: ['屏蔽好友', '친구 차단'],
  blockConfirm: ['确定屏蔽这位好友吗？', '이 친구를 차단할까요?'],
} satisfies TextPairs
