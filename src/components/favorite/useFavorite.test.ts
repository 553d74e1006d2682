/*
 * Checks the heart logic of `useHearts` and `useFavorite` against a test platform that stands in
 * for device and backend. Each test opens a page, taps through `toggle` and then reads two things:
 * the heart's own state, and `phone.seen`, the ordered record of toasts and opened pages. A fresh
 * platform before each test keeps that record and the prepared backend answers apart.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { ensureApiKey } from '~/common/memberSession'
import { useFavorite, useHearts, type HeartOptions } from './useFavorite'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * Returning the outcome itself makes a toast read "added" or "removed", so the tests need no real
 * texts.
 */
const options: HeartOptions = { pageUrl: () => '/pages/thing?id=1', text: (outcome) => outcome }

function openThing(id: number) {
  const liked = ref(false)
  const { page, state } = openTestPage(() =>
    useFavorite({ ...options, id: () => id, liked, record: () => ({ title: '自行车' }) }),
  )
  return { page, liked, toggle: state.toggle }
}

async function login() {
  await phone.login('sora')
  await ensureApiKey()
}

test('a heart lights up after the backend has taken it, and is there the next time', async () => {
  await login()
  const { page, toggle, liked } = openThing(1002)
  const toggled = toggle()
  // Without `eager`, `show` runs only after the awaited call, so the heart is still dark here.
  expect(liked.value).toBe(false)
  await toggled
  expect(liked.value).toBe(true)
  expect(phone.seen.at(-1)).toBe('toast added')

  const again = openThing(1002)
  await vi.waitFor(() => expect(again.liked.value).toBe(true))
  await again.toggle()
  expect(phone.seen.at(-1)).toBe('toast removed')

  // The first page learns of the removal only when it is shown again and `check` runs.
  expect(liked.value).toBe(true)
  page.run('show')
  await vi.waitFor(() => expect(liked.value).toBe(false))
})

test.each([
  { id: 1003, locale: 'zh-Hans', error: '已收藏', likes: true, says: '' },
  { id: 1004, locale: 'ko', error: '이미 찜한 상품입니다', likes: true, says: '' },
  { id: 1005, locale: 'zh-Hans', error: '系统繁忙', likes: false, says: 'toast 系统繁忙' },
] as const)('a refusal "$error" in $locale: $likes', async ({ id, locale, error, likes, says }) => {
  phone.setLocale(locale)
  await login()
  const { toggle, liked } = openThing(id)
  phone.service.next({ action: 'member_favorites/favorites_add', error })
  // With the checks dropped, only the refusal itself can tell the heart its state.
  phone.service.next({ action: 'member_favorites/favorites_check', drop: true, times: 2 })
  await toggle()
  expect(liked.value).toBe(likes)
  expect(phone.seen.join()).toBe(says)
})

test('a guest logs in first, or reads why nothing happens', async () => {
  const { toggle, liked } = openThing(1007)
  await toggle()
  expect(liked.value).toBe(false)
  expect(phone.seen.at(-1)).toMatch(/^open \/pages\/account\/login\?returnUrl=%2Fpages%2Fthing/)

  const login = { guestText: 'log in to like' }
  const { state } = openTestPage(() => useHearts({ ...options, login }))
  // `show` fails the test when called: a guest's tap must not touch the heart.
  await state.toggle({ id: 7, liked: false, show: () => expect.fail() })
  expect(phone.seen.at(-1)).toBe('toast log in to like')
})

test('an eager heart goes back when the call fails', async () => {
  await login()
  const shown: boolean[] = []
  // There is no `stateFrom` here, so a rejected `add` counts as a real failure and the heart is
  // put back.
  const favorites = { add: () => Promise.reject(new Error('lost')), remove: async () => {} }
  const { state } = openTestPage(() => useHearts({ ...options, favorites, eager: true }))
  const show = (liked: boolean) => void shown.push(liked)
  await state.toggle({ id: 7, liked: false, show })
  await state.toggle({ id: 7, liked: true, show })
  // The failed add shows true, then false again; the removal shows false at once and once more
  // after the call.
  expect(shown).toEqual([true, false, false, false])
  expect(phone.seen).toEqual(['toast lost', 'toast removed'])
})
