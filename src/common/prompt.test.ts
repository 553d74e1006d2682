/*
 * Follows one prompt through a failed send, a dismissed question and two successes, then compares
 * the texts that the four questions began with.
 */
import { expect, it, vi } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { platform } from '~/platform/current'
import { usePrompt } from './prompt'

it('begins again with what could not be sent, until it has gone through', async () => {
  createTestPlatform()
  const prompt = vi.spyOn(platform().feedback, 'prompt')
  const ask = usePrompt()
  const send = vi.fn(async (typed: string) => typed)
  const question = { title: 'Name', initial: 'Liu' }

  prompt.mockResolvedValueOnce('Master Liu').mockResolvedValueOnce(null)
  send.mockRejectedValueOnce(new Error('No network'))
  await expect(ask(1, question, send)).rejects.toThrow('No network')
  // Key 2 doesn't get the draft of key 1, and a dismissed prompt sends nothing.
  expect(await ask(2, question, send)).toBe(false)
  prompt.mockResolvedValue('Uncle Liu')
  // The first round begins with the kept "Master Liu"; its success drops that draft, so the second
  // begins with "Liu".
  for (const key of [1, 1]) expect(await ask(key, question, send)).toBe('Uncle Liu')

  const initials = prompt.mock.calls.map(([{ initial }]) => initial)
  expect(initials).toEqual(['Liu', 'Liu', 'Master Liu', 'Liu'])
})
