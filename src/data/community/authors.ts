import { resolveAvatar } from '../media'
import { initialOfName } from '../names'
import { resolveCloudFileUrl, resolveProfiles } from '../profiles'
import { asRecord, fields, firstText, hasOwnKey, textIn } from '../values'

const UIDS = ['uni_uid', 'uniUid', 'member_uni_uid', 'memberUniUid']
const NAMES = ['name', 'memberName', 'member_name', 'author', 'authorName', 'author_name']

const authorUid = (row: object): string =>
  firstText(...fields(row, ...UIDS), ...fields(asRecord(row).raw, ...UIDS, 'uid', '_id'))

async function shownAvatar(reference: unknown) {
  const { avatar } = resolveAvatar({ avatar: reference })
  const url = await resolveCloudFileUrl(avatar)
  return { avatar: url, hasAvatar: url !== '' }
}

/** What the viewer calls a friend holds over what they call themselves. */
const hasAlias = (row: object): boolean => textIn(row, 'friendAlias', 'friend_alias') !== ''

/**
 * Posts, comments, members … with the names and pictures that their authors have now: what the
 * backend keeps beside them can be old. Never rejects, and leaves the rows that it gets as they are.
 */
export async function enrichCommunityAuthors<Row extends object>(
  rows: readonly Row[],
): Promise<Row[]> {
  const profiles = await resolveProfiles(rows.map(authorUid))
  return Promise.all(
    rows.map(async (row) => {
      const { name = '', avatar = '' } = profiles.get(authorUid(row)) ?? {}
      const picture = await shownAvatar(avatar || asRecord(row).avatar)
      if (!name || hasAlias(row)) return { ...row, ...picture }
      const names = NAMES.filter((field) => hasOwnKey(row, field)).map((field) => [field, name])
      return {
        ...row,
        ...picture,
        ...Object.fromEntries(names),
        nickname: name,
        avatarInitial: initialOfName(name),
      }
    }),
  )
}
