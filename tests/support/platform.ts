/*
 * Plays the phone for the app's code: dialogs, pickers, storage and navigation are answered from
 * memory, while requests and cloud calls go to the local service. A test queues answers beforehand
 * and afterwards reads what was seen and stored. Logging in puts a token into the store, and each
 * later cloud call reads it from there. Creating a test platform also installs it, and opening a
 * test page uses the installed one, so the platform has to come first.
 */
import { effectScope, shallowReactive } from 'vue'
import { createService, type LocalService } from '../../service'
import type { Account, CurrentUser, KitUserInfo } from '~/platform/account'
import type { AppGlobalData } from '~/platform/app'
import type { BiometricMode } from '~/platform/biometrics'
import type { EventHandler } from '~/platform/bus'
import type { CallInterceptor } from '~/platform/cloud'
import { installPlatform, platform, type Platform } from '~/platform/current'
import type { DevicePosition } from '~/platform/location'
import type { PickedFile, RecorderReports } from '~/platform/media'
import { createPageContext, composeInPage, type PageContext } from '~/platform/page'
import type { PaymentResult } from '~/platform/payments'
import type { RouteQuery } from '~/platform/router'
import { createTestHttp } from './http'

const origin = 'http://kelmo.test'

/**
 * The account calls below and the login helper share these names; a login is only noticed if both
 * use the same ones.
 */
const accountKeys = {
  token: 'account_token',
  expiry: 'account_token_expired',
  user: 'account_user',
  olderUsers: ['account_user_info', 'account_userinfo'],
} as const

type Answer<T> = T | { errMsg: string }

/**
 * Uses up the first queued answer and falls back to a cancelled pick when none is left. With
 * [['a.jpg']] queued, the first pick gives ['a.jpg'] and the second throws. Anything with an
 * errMsg key is thrown as a plain object, not as an Error.
 */
function next<T>(answers: Answer<T>[], otherwise: Answer<T> = { errMsg: 'pick:fail cancel' }): T {
  const answer = answers.shift() ?? otherwise
  if (typeof answer === 'object' && answer && 'errMsg' in answer) throw answer
  return answer
}

/** A phone in memory: its requests go to the local service in this process. */
export function createTestPlatform(service: LocalService = createService()) {
  // Values are kept as JSON text, so a reader gets a copy, and changing an object after it was
  // stored has no effect on the store.
  const stored = new Map<string, string>()
  const listeners = new Map<string, EventHandler[]>()
  const interceptors: CallInterceptor[] = []
  /** What the app did to the phone, in order: "toast 失败", "open /pages/…". */
  const seen: string[] = []
  /** What dialogs, sheets and pickers answer; the first one is used up first, an `errMsg` rejects. */
  const answers: {
    confirm: boolean[]
    prompt: (string | null)[]
    actionSheet: number[]
    pickImages: Answer<string[]>[]
    pickVideo: Answer<PickedFile>[]
    pickMedia: Answer<PickedFile[]>[]
    getPosition: Answer<DevicePosition>[]
    share: Answer<'shared'>[]
    /** "pay" has the local service take the money; without an answer the member cancels. */
    pay: ('pay' | PaymentResult)[]
    biometricCheck: { errCode: number }[]
  } = {
    confirm: [],
    prompt: [],
    actionSheet: [],
    pickImages: [],
    pickVideo: [],
    pickMedia: [],
    getPosition: [],
    share: [],
    pay: [],
    biometricCheck: [],
  }
  /** What the phone can tell a member by; a test adds to them. */
  const biometrics = { modes: [] as BiometricMode[], enrolled: [] as BiometricMode[] }
  /** Sizes of its files by their paths. Any other file is large enough. */
  const fileSizes: Record<string, number> = {}
  // Empty until the app asks for a recorder; from then on a test can send reports through it, as
  // the phone would.
  const recorder: { reports?: RecorderReports } = {}

  // The cloud calls need the bare sender; what remains is the platform's http part.
  const { send, ...http } = createTestHttp(service)

  const read = (key: string): unknown => {
    const text = stored.get(key)
    return text === undefined ? undefined : (JSON.parse(text) as unknown)
  }

  const account: Account = {
    keys: accountKeys,
    marks: {
      serviceName: 'account',
      errorPrefix: 'account-',
      invalidInviteCode: 'account-invalid-invite-code',
      invitePrefix: 'kelmo-invite-code:',
    },
    pages: {
      passwordLogin: '/pages/account/login',
      oneTapLogin: '/pages/account/login?type=onetap',
      register: '/pages/account/register',
      profile: '/pages/account/profile',
      changePassword: '/pages/account/password',
      returnParameter: 'returnUrl',
    },
    loginEvent: 'account-login',
    logoutEvent: 'account-logout',
    // Goes by the stored user, not by the token. Without a stored expiry it reports 0.
    currentUser(): CurrentUser | undefined {
      const user = read(accountKeys.user) as KitUserInfo | undefined
      const expiry = Number(read(accountKeys.expiry) ?? 0)
      return user ? { uid: user._id, tokenExpired: expiry } : undefined
    },
    accountUser: () => read(accountKeys.user) as KitUserInfo | undefined,
    hasLogin: () => stored.has(accountKeys.token),
    // Takes away the token alone: hasLogin turns false, while the stored user can still be read.
    logout: async () => {
      stored.delete(accountKeys.token)
    },
  }

  // The token is read at the moment of the call, so a login counts from the next call on.
  // Interceptors run before the parameters are turned into JSON, so what one of them adds to the
  // object is sent along.
  async function callCloud(object: string, method: string, params: Record<string, unknown> = {}) {
    for (const each of interceptors) each.before?.({ object, method, params: [params] })
    const reply = await send(
      new Request(`${origin}/cloud/${object}/${method}`, {
        method: 'POST',
        headers: {
          'content-type': 'application/json',
          authorization: `Bearer ${String(read(accountKeys.token) ?? '')}`,
        },
        body: JSON.stringify(params),
      }),
    )
    const answer = (await reply.json()) as Record<string, unknown>
    // A refusal is returned, not thrown: interceptors hear of it, and the caller has to look at
    // errCode. A missing errCode or 0 counts as success.
    if (answer.errCode) {
      for (const each of interceptors) each.fail?.({ object, method, error: answer })
    }
    return answer
  }

  // Payment calls reject with the whole answer where callCloud would return it.
  async function callPayment(method: string, params?: Record<string, unknown>) {
    const answer = await callCloud('payment', method, params)
    if (answer.errCode) throw answer
    return answer
  }

  // Takes the verb first, so one function serves four ways of navigating: opened('tab') notes "tab
  // /pages/…". No page is really opened.
  const opened = (how: string) => async (url: string) => {
    seen.push(`${how} ${url}`)
  }

  const platform: Platform = {
    account,
    app: { globalData: shallowReactive<AppGlobalData>({}) },
    bars: {
      topPage: () => ({
        setTitle: (text) => seen.push(`title ${text}`),
        setColors: (front, background) => seen.push(`bar ${front} ${background}`),
        setBackground: (background) => seen.push(`background ${background}`),
        setButton: () => {},
      }),
      setStatusBar: () => {},
      setTabBarStyle: (style) => seen.push(`tab bar ${style.background}`),
      setTabItem: (index, icons) => seen.push(`tab ${index} ${icons.icon}`),
      setTabBadge: (index, text) => seen.push(`badge ${index} ${text}`),
      setAppTheme: (theme) => seen.push(`theme ${theme}`),
    },
    biometrics: {
      biometricModes: async () => biometrics.modes,
      biometricEnrolled: async (mode) => biometrics.enrolled.includes(mode),
      biometricCheck: async () => answers.biometricCheck.shift() ?? { errCode: 1 },
    },
    bus: {
      emit(name, payload) {
        for (const handler of [...(listeners.get(name) ?? [])]) handler(payload)
      },
      on(name, handler) {
        // A new list replaces the old one, so an emit under way keeps to the handlers it began
        // with. A handler that is added twice is called twice.
        listeners.set(name, [...(listeners.get(name) ?? []), handler])
      },
      off(name, handler) {
        // Compares by identity: off needs the very function that was given to on, and removes it
        // as often as it was added.
        listeners.set(
          name,
          (listeners.get(name) ?? []).filter((each) => each !== handler),
        )
      },
    },
    chat: { chatPage: '/pages/chat/chat' },
    clipboard: {
      writeClipboard: async (text) => void seen.push(`copy ${text}`),
      readClipboard: async () => '',
      callPhone: async (number) => void seen.push(`call ${number}`),
      share: async ({ href, provider = 'system' }) => {
        // Noted before the answer is taken, so a share that is then rejected is seen as well.
        seen.push(`share ${href} with ${provider}`)
        next(answers.share, 'shared')
      },
      openLink: (address) => void seen.push(`link ${address}`),
    },
    cloud: {
      // Any property becomes a cloud method: cloudObject('payment').getOrder(query) calls
      // callCloud('payment', 'getOrder', query). Names are not checked here. Do not await the
      // object itself, as its "then" would be taken for a method too.
      cloudObject: (object) =>
        new Proxy(
          {},
          {
            get: (_target, method) => (params?: Record<string, unknown>) =>
              callCloud(object, String(method), params),
          },
        ),
      interceptCalls: (interceptor) => void interceptors.push(interceptor),
    },
    device: {
      deviceInfo: () => ({ platform: 'web', osName: 'ios', deviceId: 'device-1' }),
      windowInfo: () => ({
        windowWidth: 375,
        screenWidth: 375,
        windowHeight: 812,
        statusBarHeight: 0,
        safeAreaInsets: { top: 0, bottom: 0 },
      }),
      onNetworkChange: () => {},
      launchOptions: () => ({ query: {} }),
      runtime: () => ({
        isNative: false,
        appId: 'kelmo',
        version: '2.5.38',
        versionCode: 1,
        pageOrigin: origin,
      }),
    },
    feedback: {
      toast: (text) => void seen.push(`toast ${text}`),
      hideToast: () => {},
      // Without a queued answer each dialog is turned down: false here, null for a prompt, -1 for
      // a sheet.
      confirm: async (options) => {
        seen.push(`confirm ${options.title ?? ''} ${options.text ?? ''}`.trim())
        return answers.confirm.shift() ?? false
      },
      prompt: async (options) => {
        seen.push(`prompt ${options.title}`)
        return answers.prompt.shift() ?? null
      },
      actionSheet: async (texts) => {
        seen.push(`sheet ${texts.join(' / ')}`)
        // With ?? an index of 0, the first entry, still counts as an answer; || would turn it into
        // -1.
        return answers.actionSheet.shift() ?? -1
      },
      showLoading: (text) => void seen.push(`loading ${text}`),
      hideLoading: () => void seen.push('loading ends'),
      holdTaps: () => {},
    },
    http,
    location: {
      requestPermission: async () => 1,
      // The fallback has an errMsg key too, and next looks for nothing else, so a position that no
      // test has queued is rejected.
      getPosition: async () => next(answers.getPosition, { errMsg: '' }),
    },
    log: { log: () => {}, warn: () => {}, error: () => {} },
    media: {
      pickImages: async () => next(answers.pickImages),
      pickVideo: async () => next(answers.pickVideo),
      pickMedia: async () => next(answers.pickMedia),
      viewImages: (addresses, current) =>
        void seen.push(`view ${addresses.length} pictures at ${current}`),
      fileUrl: (path) => path,
      fileInfo: async (path) => ({ size: fileSizes[path] ?? 1_000_000 }),
      videoPoster: async (path) => `${path}.poster.jpg`,
      saveFile: async (folder, name) => `${folder}/${name}`,
      // Support is reported before the handle is returned, so the caller's report handler must not
      // rely on having the handle yet.
      recorder: (_view, reports) => {
        recorder.reports = reports
        reports.support({ supported: true })
        return { send: (command) => void seen.push(`recorder ${command}`) }
      },
    },
    payments: {
      serviceName: 'payment',
      providers: async () => (await callPayment('providers')).provider as string[],
      getOrder: (query) => callPayment('getOrder', query),
      // A queued result is returned without asking the service, so no order changes there. Only
      // 'pay' reaches it, and a refusal then rejects through callPayment.
      pay: async (order) => {
        const answer = answers.pay.shift() ?? { kind: 'cancel' }
        if (answer !== 'pay') return answer
        return { kind: 'success', state: await callPayment('pay', order) }
      },
    },
    push: { onPush: () => {} },
    router: {
      openPage: opened('open'),
      replacePage: opened('replace'),
      switchTab: opened('tab'),
      relaunch: opened('relaunch'),
      back: async () => void seen.push('back'),
      pageStack: () => [],
      stopPullDown: () => void seen.push('pull-down ends'),
    },
    store: {
      get: read,
      set: (key, value) => void stored.set(key, JSON.stringify(value)),
      remove: (key) => void stored.delete(key),
    },
  }

  installPlatform(platform)
  // Set in memory only: the store stays empty, as on a phone where nobody has chosen a language.
  platform.app.globalData.locale = 'zh-Hans'

  return {
    platform,
    service,
    seen,
    answers,
    biometrics,
    fileSizes,
    recorder,
    stored: { get: read, keys: () => [...stored.keys()] },
    /** Logs in at the account service; the backend's key follows with the first member call. */
    async login(username = 'xiaomei', password = 'kelmo123') {
      // callCloud does not throw on a refusal, so a missing token is the sign of a failed login.
      // The three values are written only after that check, so a failed one leaves the store as it
      // was.
      const answer = await callCloud('account', 'login', { username, password })
      const { token, tokenExpired, userInfo } = answer
      if (!token) throw new Error(`No login for ${username}: ${JSON.stringify(answer)}`)
      platform.store.set(accountKeys.token, token)
      platform.store.set(accountKeys.expiry, tokenExpired)
      platform.store.set(accountKeys.user, userInfo)
    },
    // Sets both the running language and the stored choice, so code that reads either of them
    // agrees.
    setLocale(locale: 'zh-Hans' | 'ko') {
      platform.app.globalData.locale = locale
      platform.store.set('CURRENT_LANG', locale)
    },
  }
}

export type TestPlatform = ReturnType<typeof createTestPlatform>

/** Sets up page logic as the shell would, without drawing: load and show have run. */
export function openTestPage<T>(
  compose: () => T,
  query: RouteQuery = {},
  route = 'pages/test',
): { page: PageContext; state: T; cover: (covered?: boolean) => void } {
  // Shared by isOnTop, leave and cover; the page asks for it through a function and so gets the
  // current value.
  let onTop = true
  const phone = platform()
  const page = createPageContext(
    { id: 1, route, query },
    {
      bars: phone.bars.topPage()!,
      isOnTop: () => onTop,
      // The flag falls before the phone goes back, so whatever asks in the meantime finds the page
      // no longer on top.
      async leave() {
        onTop = false
        await phone.router.back()
      },
    },
  )
  // The logic is composed before the events run, so hooks it registers are in place for load, show
  // and ready, in that order. The scope gathers its watchers and computed values, as there is no
  // component to own them.
  const state = effectScope().run(() => composeInPage(page, compose)) as T
  page.run('load', query)
  page.run('show')
  page.run('ready')
  return {
    page,
    state,
    /** Lays another page above it, or takes it away again. */
    cover(covered = true) {
      // Changed before the event, so a hook that asks isOnTop gets the new state. cover() runs
      // hide and cover(false) runs show; load does not run again.
      onTop = !covered
      page.run(covered ? 'hide' : 'show')
    },
  }
}
