/*
 * Joins the shared community rows and checks into the form of a post written inside a cafe.
 * `cards` lays out the rows, `checks` tests them, `send` hands the form over.
 */
import { decodedText } from '~/common/text'
import { cafePage } from '~/common/routes'
import { emptyArticle, sendArticle, type ArticleForm } from '~/data/community/publish'
import type { PublishKind } from '../publishKind'
import { mediaRow } from './common'
import {
  firstChecks,
  lastChecks,
  onCommunityTab,
  placeCard,
  published,
  text,
  writtenRows,
} from './community'

/**
 * `tab` is left out: `after` leads to the page of the form's own cafe instead.
 */
const { tell, list } = onCommunityTab('cafe', 'postMain')

export const article: PublishKind<ArticleForm> = {
  name: 'article',
  // Without a numeric `cafeId` the form starts with cafe 0.
  empty: ({ cafeId, boardCode }) => emptyArticle(Number(cafeId) || 0, decodedText(boardCode ?? '')),
  cards: () => [
    {
      hint: text('hint'),
      rows: [...writtenRows(), mediaRow('article', 'photoOnlyTip', { max: 9, hasVideo: false })],
    },
    placeCard(),
  ],
  checks: (form) => [...firstChecks(form), ...lastChecks(form)],
  send: (form) => published(sendArticle(form)),
  after: { tell, list, page: ({ cafeId }) => cafePage(cafeId) },
}
