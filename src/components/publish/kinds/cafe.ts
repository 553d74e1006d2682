/*
 * Describes the form for opening a cafe: one cover picture, title, description and area. It adds
 * no rows or checks to the shared community ones, so a change there reaches this form directly.
 */
import { emptyCafe, sendCafe, type CafeForm } from '~/data/community/publish'
import type { PublishKind } from '../publishKind'
import {
  coverRow,
  firstChecks,
  lastChecks,
  onCommunityTab,
  placeCard,
  published,
  text,
  writtenRows,
} from './community'

export const cafe: PublishKind<CafeForm> = {
  name: 'cafe',
  empty: emptyCafe,
  cards: () => [{ hint: text('hint'), rows: [coverRow('cafe'), ...writtenRows()] }, placeCard()],
  checks: (form) => [...firstChecks(form), ...lastChecks(form)],
  send: (form) => published(sendCafe(form)),
  after: onCommunityTab('cafe', 'cafePost'),
}
