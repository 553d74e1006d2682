/*
 * Answers the app's question about an update with a fixed package, its version and its changes in
 * two languages. The address follows the caller's origin, with a leading http: turned into https:.
 * World time is in seconds, hence the factor 1000 for Date.
 */
import { days } from './days'
import { open, refuse, text, type Actions } from './wire'

/** The pages that the app can load without being installed anew. */
export const updateActions: Actions = {
  'index.php': open((call) => {
    // The path alone does not say what is wanted; `_Action` does, and other values are refused.
    if (text(call, '_Action') !== 'wgt_update') refuse('页面不存在', '없는 페이지예요')
    return {
      data: {
        enabled: true,
        type: 'wgt',
        appId: text(call, 'appid') || 'kelmo',
        url: `${call.origin.replace(/^http:/, 'https:')}/data/upload/kelmo-2.6.0.wgt`,
        versionName: '2.6.0',
        versionCode: 1_798_700_000,
        buildId: '2.6.0-1',
        platforms: ['ios', 'android', 'web'],
        size: 6_815_744,
        publishedAt: new Date((call.world.startedAt - 2 * days) * 1000).toISOString(),
        changelog: {
          zh: ['首页打开更快', '聊天里可以一次发多张照片', '修复预约日期显示错误的问题'],
          ko: [
            '홈 화면이 더 빨리 열립니다',
            '채팅에서 사진을 한 번에 여러 장 보낼 수 있습니다',
            '예약 날짜가 잘못 보이던 문제를 고쳤습니다',
          ],
        },
      },
    }
  }),
}
