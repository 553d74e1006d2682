/*
 * Describes the form for an everyday community post: text, up to nine pictures or videos, a
 * category and an area. The category list is fetched under "class"; unlike businesses and
 * meetings, no known topics are handed over.
 */
import { emptyLifePost, sendLifePost, type LifePostForm } from '~/data/community/publish'
import { needed } from '../checks'
import type { PublishKind } from '../publishKind'
import { mediaRow } from './common'
import {
  firstChecks,
  lastChecks,
  onCommunityTab,
  placeCard,
  published,
  text,
  topicRow,
  writtenRows,
} from './community'

export const lifePost: PublishKind<LifePostForm> = {
  name: 'lifePost',
  empty: emptyLifePost,
  cards: () => [
    {
      hint: text('hint'),
      rows: [...writtenRows(), mediaRow('lifePost', 'mixedTip', { max: 9, hasVideo: true })],
    },
    { rows: [topicRow('lifeCategory', 'class')] },
    placeCard(),
  ],
  // The category is asked for after the shared fields, before uploads and banned words.
  checks: (form) => [
    ...firstChecks(form),
    needed('topic', form.topic.code, text('lifeCategoryRequired')),
    ...lastChecks(form),
  ],
  send: (form) => published(sendLifePost(form)),
  after: onCommunityTab('life', 'postMain'),
}
