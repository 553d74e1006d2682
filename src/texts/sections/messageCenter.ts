/*
 * Pairs for the message centre: the chat list, the notification settings and the message
 * categories. The groups under `settings` whose names begin with `push_` each hold a `title` and a
 * `desc`; those under `categories` each hold `title`, `tag`, `preview` and `time`, so a key can be
 * put together from the group's name and the field.
 */
import type { TextPairs } from '../pairs'

/**
 * Keep a pair whose texts are empty: `t` then returns an empty string, whereas for a removed key
 * it would show the dotted path, such as 'messageCenter.categories.mall.tag'. `translateText`
 * returns that path in both cases. The `footnote` tells members that switching off receiving also
 * switches off all pushes, which they then have to switch on again one by one.
 */
export const messageCenter = {
  title: ['消息', '알림'],
  searchPlaceholder: ['搜索聊天', '채팅 검색'],
  tradeChats: ['交易聊天', '거래 채팅'],
  allChats: ['全部聊天', '전체 채팅'],
  unknownChat: ['会员', '회원'],
  noChatPreview: ['暂无聊天内容', '대화 내용이 없습니다'],
  noChats: ['还没有聊天', '아직 채팅이 없습니다'],
  noSearchResult: ['没有找到相关聊天', '검색된 채팅이 없습니다'],
  emptyNotice: ['暂无消息', '알림이 없습니다'],
  markAllReadDone: ['已全部标为已读', '모두 읽음으로 표시했습니다'],
  settings: {
    title: ['消息设置', '알림 설정'],
    receiveTitle: ['接收消息', '알림 받기'],
    receiveDesc: ['应用内消息和服务通知', '앱 알림과 서비스 안내'],
    pushTitle: ['推送通知', '푸시 알림'],
    saveFailed: ['操作失败，请重试', '처리하지 못했습니다. 다시 시도해 주세요'],
    footnote: [
      '关闭“接收消息”会同时关闭所有推送，重新开启后请逐项打开。',
      '‘알림 받기’를 끄면 푸시 알림도 모두 꺼집니다. 다시 켠 뒤에는 항목별로 켜 주세요.',
    ],
    push_chat: {
      title: ['聊天提醒', '채팅 알림'],
      desc: ['交易聊天和私聊消息', '거래 채팅과 1:1 채팅'],
    },
    push_system: {
      title: ['通知消息', '공지 알림'],
      desc: ['平台公告和账号通知', '서비스 공지와 계정 안내'],
    },
    push_interaction: {
      title: ['互动消息', '활동 알림'],
      desc: ['评论、关注和点赞', '댓글, 팔로우, 좋아요'],
    },
    push_activity: {
      title: ['活动提醒', '모임 알림'],
      desc: ['同城活动和日程', '동네 모임과 일정'],
    },
    push_mall: {
      title: ['商城通知', '쇼핑 알림'],
      desc: ['订单、配送、退款和商品咨询', '주문, 배송, 환불, 상품 문의'],
    },
    push_community: {
      title: ['社区消息', '커뮤니티 알림'],
      desc: ['本地帖子和群动态', '동네 글과 카페 소식'],
    },
  },
  categories: {
    system: {
      title: ['通知消息', '공지 알림'],
      tag: ['', ''],
      preview: ['平台公告和账号通知', '서비스 공지와 계정 안내'],
      time: ['', ''],
    },
    interaction: {
      title: ['互动消息', '활동 알림'],
      tag: ['', ''],
      preview: ['评论、关注和点赞', '댓글, 팔로우, 좋아요'],
      time: ['', ''],
    },
    activity: {
      title: ['热门活动', '인기 모임'],
      tag: ['热门', '인기'],
      preview: ['同城活动和日程', '동네 모임과 일정'],
      time: ['', ''],
    },
    mall: {
      title: ['商城通知', '쇼핑 알림'],
      tag: ['', ''],
      preview: ['订单、配送和退款消息', '주문, 배송, 환불 소식'],
      time: ['', ''],
    },
    community: {
      title: ['社区消息', '커뮤니티 알림'],
      tag: ['', ''],
      preview: ['本地帖子和群动态', '동네 글과 카페 소식'],
      time: ['', ''],
    },
  },
} satisfies TextPairs
