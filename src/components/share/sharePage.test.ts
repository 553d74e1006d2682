/*
 * Plays three answers to a share request: success and a cancel leave it at that, while an
 * unsupported share copies the link and says so.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../../../tests/support/platform'
import { sharePage } from './sharePage'

const page = { href: 'https://kelmo.example/app', title: 'Kelmo' }

test.each([
  ['shared' as const, []],
  [{ errMsg: 'share:fail cancel' }, []],
  [
    { errMsg: 'share:fail not supported' },
    ['copy https://kelmo.example/app', 'toast 这里不能直接分享，链接已复制'],
  ],
])('after the answer %j the member sees %j', async (answer, seen) => {
  const phone = createTestPlatform()
  phone.answers.share.push(answer)
  // Copies join the log of toasts, so their order is checked too.
  phone.platform.clipboard.writeClipboard = async (text) => void phone.seen.push(`copy ${text}`)
  await sharePage(page, { provider: 'weixin', scene: 'WXSceneSession' })
  expect(phone.seen).toEqual(['share https://kelmo.example/app with weixin', ...seen])
})
