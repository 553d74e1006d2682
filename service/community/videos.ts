/*
 * Holds a fixed set of sample videos and lists them page by page for anybody. findVideo gives
 * other code a single one; nothing here adds to or changes the set.
 */
import { pictureUrl, videoUrl } from '../files'
import { open, paged, refuse, type Actions } from '../wire'

/** From before members could publish their own. */
const videos = [
  {
    id: 71,
    identity: 'demand',
    title: '早市两分钟：从豆腐摊走到花摊',
    text: '周六早上六点半拍的，人比平时多一倍。',
    picture: 'street-1',
    file: 'street.mp4',
    store: '王师傅代办',
    hours: '08:00 - 19:00',
    phone: '13700000105',
    views: 1640,
  },
  {
    id: 72,
    identity: 'news',
    title: '延吉下雪了，公园的坡可以滑',
    text: '东门到湖边已经清出一条路，推车可以走。',
    picture: 'snow-1',
    file: 'snow.mp4',
    store: '',
    hours: '',
    phone: '',
    views: 903,
  },
  {
    id: 73,
    identity: 'demand',
    title: '자전거 체인, 손 안 더럽히고 끼우는 법',
    text: '공구 없이 됩니다. 끝까지 보세요.',
    picture: 'bicycle-2',
    file: 'bicycle.mp4',
    store: '王师傅代办',
    hours: '08:00 - 19:00',
    phone: '13700000105',
    views: 388,
  },
] as const

/**
 * Number and identity must both match: 72 is found as news but refused as demand. The type allows
 * just the identities that occur in the list, which works because the list is declared as const.
 */
export const findVideo = (id: number, identity: (typeof videos)[number]['identity']) =>
  videos.find((video) => video.id === id && video.identity === identity) ??
  refuse('内容不存在或已删除', '없거나 삭제된 글이에요')

export const videoActions: Actions = {
  'video_list/list': open((call) =>
    paged(call, 'lists', videos, (video) => ({
      video_id: video.id,
      movie_title: video.title,
      promote_text: video.text,
      movie_cover_img: pictureUrl(call, video.picture),
      movie_play_url: videoUrl(call, video.file),
      store_name: video.store,
      page_view: video.views,
      video_identity: video.identity,
    })),
  ),
}
