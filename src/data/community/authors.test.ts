/*
 * Runs rows of several shapes through the author lookup on a fresh test platform. The cases cover
 * which names and pictures get replaced, what stays when nothing is learnt, and how often the
 * service is asked.
 */
import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import { enrichCommunityAuthors } from './authors'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

// The third row has its uid only under `raw`, and its alias must outlast the name from the
// profile.
it('shows authors as they call themselves now, and nobody by a number', async () => {
  const rows = [
    { id: 1, uniUid: 'u-haneul', authorName: '旧名', avatar: '' },
    { id: 2, uniUid: 'u-13800001234', authorName: '会员', avatar: 'default_user_portrait.gif' },
    { id: 3, raw: { uni_uid: 'u-haneul' }, name: '小天', friendAlias: '小天' },
  ]
  // A deep copy, since the lookup must return new rows and leave these unchanged.
  const before = structuredClone(rows)
  const [haneul, nameless, friend] = await enrichCommunityAuthors<object>(rows)
  expect(haneul).toMatchObject({ authorName: '하늘', avatarInitial: '하', hasAvatar: true })
  // A new name goes only into name fields that the row already has.
  expect(haneul).not.toHaveProperty('name')
  expect(nameless).toMatchObject({ authorName: '会员', avatar: '', hasAvatar: false })
  expect(friend).toMatchObject({ name: '小天', hasAvatar: true })
  expect(rows).toEqual(before)

  // The second round must be served from profiles kept by the first.
  await enrichCommunityAuthors(rows)
  expect(phone.service.calls.filter(({ action }) => action.includes('Profiles'))).toHaveLength(1)
})

it('asks the account service itself where the bridge refuses, and keeps what it can’t learn', async () => {
  const rows = [{ uniUid: 'u-haneul', author: '旧名', avatar: 'cloud://a/1.png' }]
  phone.platform.cloud = { ...phone.platform.cloud, cloudObject: undefined }
  expect(await enrichCommunityAuthors(rows)).toMatchObject([{ author: '旧名', hasAvatar: true }])

  // The same uid is asked for again, so the failure before mustn't have been kept as an answer.
  phone.platform.cloud.readUsers = async () => [{ _id: 'u-haneul', nickname: '하늘' }]
  phone.platform.cloud.tempFileUrls = async () => [{ tempFileURL: 'https://files.example/1.png' }]
  expect(await enrichCommunityAuthors(rows)).toMatchObject([
    { author: '하늘', avatar: 'https://files.example/1.png' },
  ])
})
