/*
 * Checks `useFeedSettings` on pages of a test platform: what a choice changes on its own page, on
 * other open pages and in the store. `openFeed` can be called several times in one test, and its
 * pages share the platform, so events and stored values pass between them. `reloads` counts how
 * often a page was told to load its feed anew.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { setContentLanguageFilter } from '~/texts/contentLanguage'
import { applyI18nLocale } from '~/texts/locale'
import { i18n } from '~/texts/translate'
import { useFeedSettings } from './useFeedSettings'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
  // The locale lives in the shared `i18n`, outside the platform, and one test switches it to
  // Korean, so it has to be set back each time.
  applyI18nLocale(i18n, 'zh-Hans')
})

function openFeed() {
  const reloads = vi.fn()
  const { page, state: settings } = openTestPage(() =>
    useFeedSettings({
      viewModeKey: 'HOME_USED_VIEW_MODE',
      startPage: '/pages/home/index',
      onFilterChange: reloads,
    }),
  )
  return { page, settings, reloads }
}

test('another language of posts loads a feed anew once, wherever it was chosen', () => {
  const { page, settings, reloads } = openFeed()
  const other = openFeed()
  settings.choose('contentLanguage', 'ko')
  // The same choice again, and the show event after it, find the filter unchanged and must not
  // load a second time.
  settings.choose('contentLanguage', 'ko')
  page.run('show')
  expect([settings.contentLanguage, reloads.mock.calls.length]).toEqual(['ko', 1])
  expect([other.settings.contentLanguage, other.reloads.mock.calls.length]).toEqual(['ko', 1])

  // Changes the filter without `choose`; at the latest the show event reads it again.
  setContentLanguageFilter('zh')
  page.run('show')
  expect([settings.contentLanguage, reloads.mock.calls.length]).toEqual(['zh', 2])

  // An unloaded page no longer listens: its count stays at 2 when the other page chooses.
  page.run('unload')
  other.settings.choose('contentLanguage', 'all')
  expect(reloads).toHaveBeenCalledTimes(2)
})

test('rows or tiles stay chosen, and nothing else counts', () => {
  openFeed().settings.choose('viewMode', 'thumbnail')
  // A new page reads the stored mode as it loads, so the choice made on the page before is there.
  const { settings } = openFeed()
  settings.choose('viewMode', 'waterfall')
  expect(settings.viewMode).toBe('thumbnail')
  // A stored value that is no view mode is passed over, and the page keeps its default, "list".
  phone.platform.store.set('HOME_USED_VIEW_MODE', 'waterfall')
  expect(openFeed().settings.viewMode).toBe('list')
})

test('another language starts the app anew, the present one only closes the panel', async () => {
  const { settings } = openFeed()
  const relaunches = () => phone.seen.filter((each) => each.startsWith('relaunch'))
  settings.toggle()
  settings.choose('appLanguage', 'zh-Hans')
  expect([settings.isOpen, relaunches()]).toEqual([false, []])
  settings.choose('appLanguage', 'ko')
  // A second tap before the app has started anew must not relaunch it twice.
  settings.choose('appLanguage', 'ko')
  // `choose` does not hand back the promise of the switch, so the test has to poll for the
  // relaunch.
  await expect.poll(relaunches).toEqual(['relaunch /pages/home/index'])
  expect(phone.stored.get('CURRENT_LANG')).toBe('ko')
})

test('the dark theme reaches all pages and replaces what the device says', () => {
  const { settings } = openFeed()
  const other = openFeed()
  settings.setDark(true)
  expect([settings.isDark, other.settings.isDark]).toEqual([true, true])
  expect(phone.stored.get('APP_DARK_MODE')).toBe('dark')
  expect(phone.seen).toContain('theme dark')
  const told = { theme: 'dark', themePreference: 'dark' }
  expect(phone.platform.app.globalData).toMatchObject(told)
})
