import { v1PostJson, type ApiReply } from '~/common/v1Api'

/** Moves an article to the top of its lists; the reply may carry the new bump times. */
export const bumpArticle = (theme_id: number): Promise<ApiReply> =>
  v1PostJson('member_community_hub', 'bump_post', { theme_id }, { withAuth: true })

export interface LifePostChange {
  article_id: number
  title: string
  body: string
  location: string
  /** Sent back as it came. */
  class_id: number
}

export const updateNeighborhoodLifePost = (change: LifePostChange): Promise<ApiReply> =>
  v1PostJson('member_neighborhood_hub', 'update_life', { ...change }, { withAuth: true })
