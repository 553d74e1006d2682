import { bridgeMethod } from '~/common/accountBridge'
import { platform, perPhone } from '~/platform/current'
import { firstMediaRef } from './media'
import { isPhoneLikeName, maskAccountLikeName, maskMobileName } from './names'
import { fields, firstSet, firstText, recordIn, toValueList } from './values'

/** What the account service lets others know of a member. */
export interface Profile {
  /** Empty for members who go by their mobile number. */
  name: string
  /** As sent: an address, or the id of a cloud file. */
  avatar: string
}

const profiles = perPhone(() => new Map<string, Profile>())
const cloudFiles = perPhone(() => new Map<string, string>())

async function askBridge(uids: string[]): Promise<unknown> {
  const answer = await bridgeMethod('resolveCommunityProfiles')?.({ uids })
  if (!answer || firstSet(...fields(answer, 'errCode', 'code', 'message'))) throw answer
  const result = recordIn(answer, 'result')
  return firstSet(
    ...fields(answer, 'profiles'),
    ...fields(result, 'profiles', 'data'),
    ...fields(answer, 'data'),
  )
}

const readUsers = async (uids: string[]): Promise<unknown> =>
  platform().cloud.readUsers?.(uids, '_id,nickname,username,avatar_file')

function mapProfile(row: unknown): Profile {
  const name =
    maskMobileName(firstText(...fields(row, 'nickname'))) ||
    maskAccountLikeName(firstText(...fields(row, 'username')))
  return {
    name: isPhoneLikeName(name) ? '' : name,
    avatar: firstMediaRef(
      ...fields(row, 'avatar_file', 'avatarFile', 'avatar', 'user_avatar', 'userAvatar'),
    ),
  }
}

/**
 * The profiles of these users of the chat service, by user. One that can't be had is missing, and
 * asked for again the next time. Never rejects.
 */
export async function resolveProfiles(
  uids: readonly string[],
): Promise<ReadonlyMap<string, Profile>> {
  const known = profiles()
  const missing = [...new Set(uids)].filter((uid) => uid && !known.has(uid))
  if (!missing.length) return known
  const rows = await askBridge(missing)
    .catch(() => readUsers(missing))
    .catch(() => [])
  for (const row of toValueList(rows)) {
    const uid = firstText(...fields(row, '_id', 'uid'))
    if (uid) known.set(uid, mapProfile(row))
  }
  return known
}

/** For a member who has changed their own. */
export const forgetProfile = (uid: string) => profiles().delete(uid)

/** An address for the id of a cloud file; anything else stays as it is. Never rejects. */
export async function resolveCloudFileUrl(reference: string): Promise<string> {
  if (!/^cloud:\/\//i.test(reference)) return reference
  const known = cloudFiles().get(reference)
  if (known) return known
  try {
    const [file] = (await platform().cloud.tempFileUrls?.([reference])) ?? []
    const url = firstText(...fields(file, 'tempFileURL', 'url', 'fileID', 'fileId'))
    if (url) cloudFiles().set(reference, url)
    return url || reference
  } catch {
    return reference
  }
}
