import { keptMarks } from '~/data/marks'
import type { GroupTarget } from './changes'

const joined = keptMarks('COMMUNITY_JOINED_GROUPS')

const nameOf = ({ targetType, targetId }: GroupTarget) =>
  `${targetType === 'meeting' ? 'local_group' : 'community_cafe'}:${targetId}`

/** The groups that somebody has joined on this phone: a guest sees them as joined, too. */
export const isKeptAsJoined = (group: GroupTarget): boolean => joined.has(nameOf(group))

export const keepAsJoined = (group: GroupTarget, on: boolean) => joined.set(nameOf(group), on)
