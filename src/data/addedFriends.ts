import { keptMarks } from './marks'
import { currentViewer } from './viewer'

const added = keptMarks('COMMUNITY_ADDED_FRIENDS')

const nameOf = (memberId: number) => {
  const viewer = currentViewer().ownIds.find((id) => /^\d+$/.test(id)) ?? '0'
  return `${viewer}:${memberId}`
}

/** Whom the viewer has added: a group's own list may not know it yet. */
export const isAddedFriend = (memberId: number): boolean => added.has(nameOf(memberId))

export const keepAsFriend = (memberId: number, on: boolean) => added.set(nameOf(memberId), on)
