/*
 * Holds the shell's own words in pairs, Chinese first and Korean second; keep that order when
 * adding.
 */
import { wordsOf } from '~/texts/words'

export const shellText = wordsOf({
  home: ['回到首页', '홈으로'],
  mainMenu: ['主导航', '주요 메뉴'],
  share: ['分享', '공유'],
  photos: ['照片', '사진'],
  notReady: ['这个页面还在准备中', '아직 준비 중인 화면이에요'],
  unknown: ['没有找到这个页面', '페이지를 찾을 수 없어요'],
  notLoaded: ['页面没有打开，请检查网络', '화면을 열지 못했어요. 네트워크를 확인해 주세요'],
  again: ['重试', '다시 시도'],
})
