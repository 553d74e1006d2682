/*
 * Runs useForm and useTyped as plain functions, without a page. Submit gets no event here, so
 * showWrong finds no form to scroll or focus. The form tests read the messages between the steps,
 * because what counts is when a message comes and goes; the last test follows a text between field
 * and value in both directions.
 */
import { nextTick, reactive, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import { useForm } from './useForm'
import { useTyped } from './useTyped'

test('a mark goes as soon as its field is right, and comes with the next try alone', async () => {
  const typed = reactive({ title: '', price: '' })
  const send = vi.fn(async () => {})
  const { messages, submit } = useForm({
    check: () => ({ title: typed.title ? '' : 'no title', price: typed.price ? '' : 'no price' }),
    send,
  })
  expect(messages.value).toEqual({})

  typed.price = '5'
  await submit()
  expect(messages.value).toEqual({ title: 'no title' })
  typed.title = 'Bicycle'
  typed.price = ''
  // Only title was marked at the last try. The price emptied since then stays unmentioned until
  // submit runs again.
  expect(messages.value).toEqual({ title: '' })
  expect(send).not.toHaveBeenCalled()

  await submit()
  expect(messages.value.price).toBe('no price')
})

test('a form is sent once at a time, and a refusal stands until the next answer', async () => {
  // Each send takes one failure off this list, so the third finds none and succeeds.
  const failures = [{ errCode: 'taken' }, new Error('No network')]
  const send = vi.fn(async () => {
    const failure = failures.shift()
    if (failure) throw failure
  })
  const { messages, busy, submit } = useForm({
    check: () => ({}),
    send,
    refused: (failure) => (failure instanceof Error ? undefined : { name: 'taken' }),
  })
  await Promise.all([submit(), submit()])
  expect(send).toHaveBeenCalledOnce()
  expect(messages.value).toEqual({ name: 'taken' })

  const second = submit()
  // Submit has already run up to its await of send, and the old refusal still stands.
  expect(messages.value).toEqual({ name: 'taken' })
  await second
  expect(messages.value).toEqual({ form: 'No network' })
  expect(busy.value).toBe(false)
  await submit()
  expect(messages.value).toEqual({})
})

test('what is typed keeps its blanks, its value has none, nor hidden marks; a new value shows', async () => {
  const value = ref('')
  const { typed, settle } = useTyped(value)
  typed.value = 'red '
  await nextTick()
  expect([typed.value, value.value]).toEqual(['red ', 'red'])
  await settle()
  expect(typed.value).toBe('red')

  // The two direction marks go, but the invisible joiner inside the emoji must stay, or it would
  // fall apart into two.
  typed.value = '\u202D138 0000 1234\u202C 👩‍🌾'
  expect(value.value).toBe('138 0000 1234 👩‍🌾')

  value.value = 'blue'
  await nextTick()
  expect(typed.value).toBe('blue')
})
