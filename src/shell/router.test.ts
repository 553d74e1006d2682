/*
 * Runs the router with the page stack over a history that is only an array, and checks which pages
 * are open, which hooks run and where the history stands. openApp starts one such app; a test then
 * moves it through the router, or through history.go as the browser's own buttons would. Nothing
 * is rendered, so draw has to follow a step that may bring a new page: it subscribes to that
 * page's hooks and reports the page as started. Later tests add logins and check whose pages
 * survive them.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { appInit } from '~/common/appInit'
import { greetMember } from '~/common/lastMember'
import { clearAllSessions, ensureApiKey } from '~/common/memberSession'
import { recentWords } from '~/data/recentWords'
import { emitEvent } from '~/platform/bus'
import { followMember } from './member'
import { openOverlay } from './overlays'
import { createPageStack } from './pageStack'
import { createRouter } from './router'
import type { Mark, Trail } from './trail'

const detail = '/pages/home/detail/detail'

/** A browser's history that travels at once. */
function createHistory(url: string, place = 1) {
  const marks: Mark[] = []
  marks[place] = { place, url }
  let here = place
  let moved: Parameters<Trail['onMove']>[0] = () => {}
  const trail: Trail = {
    start: { place, url },
    place: () => here,
    push(url) {
      // Setting the length drops the marks from the new place onwards, as a browser forgets its
      // way forward: back from 3 to 2, a push writes place 3 afresh.
      marks.length = ++here
      marks[here] = { place: here, url }
      return here
    },
    replace: (url) => void (marks[here] = { place: here, url }),
    travel: (place) => void (here = place),
    leave: () => void (here = -1),
    onMove: (handler) => void (moved = handler),
  }
  return {
    trail,
    marks,
    go(steps: number, hasSlid?: boolean) {
      here += steps
      // The handler hears of a move that has already happened, so the router must travel back if
      // it refuses. A place without a mark, such as 0, gets the start address.
      moved(marks[here] ?? { place: here, url }, hasSlid)
    },
  }
}

function openApp(url = '/pages/home/index', place?: number) {
  const history = createHistory(url, place)
  const stack = createPageStack()
  const seen: string[] = []
  const load = async () => ({ default: {} })
  const { router, start, leavePage } = createRouter(stack, history.trail, {}, load)

  /** Sets up the pages that are new, as their first drawing does. */
  function draw() {
    for (const page of stack.mounted.value) {
      // Subscribing a second time would log each hook twice.
      if (page.started) continue
      const name = page.url.split('/').at(-1)
      for (const hook of ['load', 'show', 'hide', 'unload'] as const) {
        page.context.on(hook, () => void seen.push(`${hook} ${name}`))
      }
      stack.started(page)
    }
    // Empties the log too, so an expectation sees only the hooks since the last draw. What open
    // has drawn is gone for the next one.
    return seen.splice(0)
  }

  const open = (url: string) => router.openPage(url).then(draw)
  const routes = () => stack.pages.value.map((page) => page.url.split('/').at(-1))
  start()
  draw()
  return { router, leavePage, history, stack, seen, draw, open, routes }
}

beforeEach(() => void createTestPlatform())

it('runs the hooks of the pages that it covers, opens and closes', async () => {
  const app = openApp()
  expect(await app.open(`${detail}?id=1`)).toEqual([
    'hide index',
    'load detail?id=1',
    'show detail?id=1',
  ])
  // The same address within DOUBLE_TAP_MS of its opening counts as a second tap: nothing is pushed
  // and no page opens.
  await app.router.openPage(`${detail}?id=1`)
  expect(app.routes()).toEqual(['index', 'detail?id=1'])

  await app.open(`${detail}?id=2`)
  app.history.go(-1)
  expect(app.draw()).toEqual(['unload detail?id=2', 'show detail?id=1'])
  await app.router.back()
  expect(app.draw()).toEqual(['unload detail?id=1', 'show index'])
  // Only the first tab is left, with nothing below it. The next line is refused because openPage
  // takes no tabs.
  await expect(app.router.back()).rejects.toHaveProperty('errMsg')
  await expect(app.router.openPage('/pages/mall/mall')).rejects.toHaveProperty('errMsg')
})

it('slides no page that a swipe of the browser has already slid away', async () => {
  const app = openApp()
  for (const [hasSlid, kind] of [
    [false, 'back'],
    [true, 'none'],
  ] as const) {
    await app.open(detail)
    // The page closes either way; with hasSlid the router then overwrites the motion.
    app.history.go(-1, hasSlid)
    expect(app.stack.motion.value.kind).toBe(kind)
  }
})

it('keeps visited tabs until a relaunch', async () => {
  const app = openApp()
  await app.open(detail)
  await app.router.switchTab('/pages/mall/mall')
  // No hide for index: detail had already covered it.
  expect(app.draw()).toEqual(['unload detail', 'load mall', 'show mall'])
  await app.router.switchTab('/pages/home/index')
  expect(app.draw()).toEqual(['hide mall', 'show index'])
  // A tab takes the lowest place: the router travels from 2 to 1 and replaces the entry there.
  expect(app.history.trail.place()).toBe(1)

  await app.router.relaunch('/pages/home/index')
  // Even the tab with the same address is made anew, since a relaunch doesn't look among the
  // visited ones.
  expect(app.draw()).toEqual(['unload mall', 'unload index', 'load index', 'show index'])
})

it('asks overlays, then the page, before the system closes it', async () => {
  const app = openApp()
  await app.open(detail)
  const asked: string[] = []
  // push returns the new length, so the page stays at the first question (1 < 2) and may close at
  // the second (2 < 2 is false).
  app.stack.top.value!.context.on('backPress', (source) => asked.push(source) < 2)

  openOverlay(() => asked.push('sheet'))
  app.history.go(-1)
  expect([asked, app.history.trail.place()]).toEqual([['sheet'], 2])
  // With the sheet still counted, the page's first answer would already be false and the system
  // would close it.
  asked.length = 0
  app.history.go(-1)
  expect([asked, app.history.trail.place()]).toEqual([['system'], 2])
  await app.leavePage()
  expect([asked, app.routes()]).toEqual([['system', 'bar'], ['index']])
})

it('lets a page answer a press by going elsewhere', async () => {
  const app = openApp()
  await app.open(`${detail}?id=1`)
  app.stack.top.value!.context.on('backPress', () => {
    // The page opens before the handler returns, and from place 2, to which the router has
    // travelled back first, so it gets 3. From 1, where the browser went, it would get 2.
    void app.router.openPage(`${detail}?id=2`)
    return true
  })
  app.history.go(-1)
  expect([app.routes(), app.history.trail.place()]).toEqual([
    ['index', 'detail?id=1', 'detail?id=2'],
    3,
  ])
})

it('stands alone after a reload, and finds its way back', async () => {
  const app = openApp(`${detail}?id=9`, 3)
  // An entry from before the reload, whose page is no longer open.
  app.history.marks[2] = { place: 2, url: `${detail}?id=8` }
  expect(app.routes()).toEqual(['detail?id=9'])
  await expect(app.router.back()).rejects.toHaveProperty('errMsg')

  app.history.go(-1)
  // No open page has a place below 2, so this one stands alone. Going forward to 3 then opens the
  // other above it.
  expect(app.routes()).toEqual(['detail?id=8'])
  app.history.go(1)
  expect(app.routes()).toEqual(['detail?id=8', 'detail?id=9'])
  // The first press goes back to the page below. The second finds a single page and goes to the
  // home tab instead.
  await app.leavePage()
  await app.leavePage()
  expect(app.routes()).toEqual(['index'])
})

it('leaves the app from its first page only', async () => {
  const app = openApp()
  await app.open(detail)
  // From 2 to 0, which lies below the first page. While another page is open above the first, that
  // only closes down to it and returns to place 1. From the first page itself the app leaves,
  // which this history shows as -1.
  app.history.go(-2)
  expect([app.routes(), app.history.trail.place()]).toEqual([['index'], 1])
  app.history.go(-1)
  expect(app.history.trail.place()).toBe(-1)
})

it('sends visitors to the login page in place of a page for members', async () => {
  const app = openApp()
  await app.open('/pages/account/profile?a=%25')
  const { route, query } = app.router.pageStack().at(-1)!
  expect(route).toBe('pages/account/login')
  // The query holds the value still encoded: %25 travels as %2525, and decoding once restores it.
  expect(decodeURIComponent(query.returnUrl!)).toBe('/pages/account/profile?a=%25')
})

it('lets a page ask and act for itself, wherever it lies', async () => {
  const app = openApp()
  await app.open(`${detail}?id=1`)
  const below = app.stack.top.value!
  await app.open(`${detail}?id=2`)
  const above = app.stack.top.value!

  below.context.bars.setTitle('late')
  expect(below.look.title).toBe('late')
  expect(above.look.title).not.toBe('late')
  expect([below.context.onTop, above.context.onTop]).toEqual([false, true])

  // A covered page can't close the one above it.
  await below.context.leave()
  expect(app.routes()).toEqual(['index', 'detail?id=1', 'detail?id=2'])
  // Two calls at once close one page, not the one below as well.
  await Promise.all([above.context.leave(), above.context.leave()])
  expect(app.routes()).toEqual(['index', 'detail?id=1'])

  await app.router.relaunch(`${detail}?id=3`)
  // Alone after the relaunch, the page has nothing to go back to and goes to the tab that it
  // names.
  await app.stack.top.value!.context.leave('/pages/mall/mall')
  expect(app.routes()).toEqual(['mall'])
})

it('starts a page anew for another member, and keeps it for a guest and the same one', async () => {
  const phone = createTestPlatform()
  const app = openApp()
  const form = '/pages/publish/main/form'
  await app.open(form)
  const page = () => app.stack.top.value!
  const typed = page()

  async function comeBackAs(name: string) {
    // This draws, so the hooks of opening the login page are dropped and the returned list begins
    // with going back.
    await app.open('/pages/account/login')
    await phone.login(name)
    app.stack.memberCame()
    await app.router.back()
    return app.draw()
  }

  expect(await comeBackAs('xiaomei')).toEqual(['unload login', 'show form'])
  expect(await comeBackAs('xiaomei')).toEqual(['unload login', 'show form'])
  // The same object, thus the same page: a guest's form passes to the first member who logs in,
  // who then finds it again.
  expect(page()).toBe(typed)
  expect(await comeBackAs('haneul')).toEqual([
    'unload login',
    'unload form',
    'load form',
    'show form',
  ])
  // The new page keeps the address and the place, so the history still leads to it.
  expect([page().url, page().place]).toEqual([form, typed.place])

  // Another window has logged somebody in meanwhile.
  await phone.login('sora')
  // Nobody calls memberCame here: coming to the front again is enough to notice another member.
  app.stack.setInFront(false)
  app.stack.setInFront(true)
  expect(app.draw()).toEqual(['hide form', 'unload form', 'load form', 'show form'])

  await app.open('/pages/account/profile')
  app.stack.memberLeft()
  await app.router.back()
  expect(app.draw()).toEqual(['unload profile', 'unload form', 'load form', 'show form'])
  await app.router.switchTab('/pages/home/index')
  // The tab has been covered since a guest opened it, and is renewed only now that it shows.
  expect(app.draw()).toEqual(['unload form', 'unload index', 'load index', 'show index'])
})

it.each([
  ['xiaomei', true],
  ['haneul', false],
])('after a login has merely ended, %s finds what was typed: %s', async (name, isThere) => {
  const phone = createTestPlatform()
  await phone.login('xiaomei')
  greetMember()
  // The form opens with nobody logged in, yet it isn't a guest's: it waits for xiaomei, who was
  // there before, and not for whoever comes next.
  clearAllSessions()
  const app = openApp()
  await app.open('/pages/publish/main/form')
  const typed = app.stack.top.value
  await app.open('/pages/account/login')
  await phone.login(name)
  app.stack.memberCame()
  await app.router.back()
  expect(app.stack.top.value === typed).toBe(isThere)
})

it('shows nobody else’s page to whoever goes back there before their login is answered', async () => {
  const phone = createTestPlatform()
  vi.stubGlobal('window', new EventTarget())
  const app = openApp()
  followMember(app.stack)
  await phone.login('xiaomei')
  await app.open('/pages/publish/main/form')
  const typed = app.stack.top.value
  await phone.login('haneul')
  emitEvent(phone.platform.account.loginEvent)
  // Nothing returned by the event can be awaited, so this asks until the page has changed.
  await vi.waitFor(() => expect(app.stack.top.value).not.toBe(typed))
  expect(app.routes()).toEqual(['index', 'form'])
})

it('leaves a guest’s words to the first member, also when they log out before the backend knows them', async () => {
  const phone = createTestPlatform()
  vi.stubGlobal('window', new EventTarget())
  followMember(createPageStack())
  void appInit()
  async function logIn(username: string) {
    await phone.login(username)
    emitEvent('account-login')
    await Promise.resolve()
  }
  const words = recentWords('HOME_RECENT_SEARCH')
  await logIn('xiaomei')
  await ensureApiKey()
  for (let word = 1; word <= 10; word += 1) words.add(`${word}`)
  emitEvent('account-logout')

  words.add('自行车')
  // Without waiting for ensureApiKey this time, so the logout comes early. The guest's word must
  // still be xiaomei's, and haneul must find none.
  await logIn('xiaomei')
  emitEvent('account-logout')
  await logIn('haneul')
  expect(words.read()).toEqual([])
  await logIn('xiaomei')
  await ensureApiKey()
  // Newest first: the guest's word lies above the last one added before the logout.
  expect(words.read().slice(0, 2)).toEqual(['自行车', '10'])
})

it.each([
  ['/pages/chat/chat?chat_title=haneul', '/pages/chat/chat'],
  ['/pages/account/profile', '/pages/account/login?returnUrl=%2Fpages%2Faccount%2Fprofile'],
])('tells nobody after a logout of %s', async (opened, left) => {
  const phone = createTestPlatform()
  await phone.login()
  const app = openApp()
  await app.open(opened)
  await phone.platform.account.logout()
  app.stack.memberLeft()
  app.stack.renewTop()
  expect(app.stack.top.value!.url).toBe(left)
})
