/*
 * Loads one page of comments on a target and turns the backend's loosely named rows into one fixed
 * shape. fetchComments sends the request, unwraps the reply with hubData, maps the rows through
 * mapComment and adds the total. Nothing is kept between calls: the key is read anew for each
 * request.
 */
import { getApiKey } from '~/common/memberSession'
import { v1Request } from '~/common/v1Api'
import type { LocaleCode } from '~/texts/locale'
import { displayNameFromFields } from '~/data/names'
import { toListPage, type ListPage } from '~/data/request'
import {
  asArray,
  asRecord,
  fields,
  firstSet,
  numberIn,
  textIn,
  toBool,
  toNumber,
  type LooseRecord,
} from '~/data/values'
import { mapCommunityPerson, type CommunityPerson } from '../people'
import { hubData } from './reply'

export interface CommunityComment extends CommunityPerson {
  id: number
  memberId: number
  content: string
  /** The content for either interface language. */
  text: Readonly<Record<LocaleCode, string>>
  /** As the backend words it. */
  date: string
  createdAt: number
  updatedAt: number
  canEdit: boolean
  canDelete: boolean
  viewerIsOwner: boolean
  raw: LooseRecord
}

/**
 * Spread into the lookups of both permissions and of ownership, so a row that carries nothing but
 * `is_owner: 1` may be edited, deleted and counts as the viewer's own.
 */
const OWNER = ['viewer_is_owner', 'viewerIsOwner', 'is_owner', 'isOwner']

const flagIn = (row: unknown, ...names: string[]): boolean =>
  toBool(firstSet(...fields(row, ...names)))

export function mapComment(row: unknown): CommunityComment {
  const name = displayNameFromFields(
    row,
    ['nickname', 'member_truename'],
    ['member_name', 'user_name', 'name'],
  )
  const content = textIn(row, 'content', 'comment', 'comment_content', 'reply_content')
  const canEdit = flagIn(
    row,
    ...['can_edit', 'canEdit', 'viewer_can_edit', 'viewerCanEdit', ...OWNER],
  )
  const canDelete = flagIn(
    row,
    ...['can_delete', 'canDelete', 'viewer_can_delete', 'viewerCanDelete', ...OWNER],
  )
  // The person's fields are spread first, so the fields written out here win. Either permission
  // also makes the viewer the owner: a row with just `can_delete: 1` gets `viewerIsOwner` true.
  return {
    ...mapCommunityPerson(row, name),
    id: numberIn(row, 'comment_id', 'reply_id', 'id'),
    memberId: numberIn(row, 'member_id'),
    content,
    text: { ko: content, 'zh-Hans': content },
    date: textIn(row, 'display_time', 'created_at_text', 'comment_time_text'),
    createdAt: numberIn(row, 'created_at', 'comment_time', 'reply_addtime'),
    updatedAt: numberIn(row, 'updated_at', 'update_time', 'reply_updatetime'),
    canEdit,
    canDelete,
    viewerIsOwner: flagIn(row, ...OWNER) || canEdit || canDelete,
    raw: asRecord(row),
  }
}

export interface CommentPage extends ListPage<CommunityComment> {
  /** Of all comments, not only of this page. */
  count: number
}

/** Open to visitors; with the viewer's key the backend marks their own comments. */
export async function fetchComments(
  targetType: string,
  targetId: number,
  options: { page?: number; limit?: number } = {},
): Promise<CommentPage> {
  // Empty for a visitor. The field is then still sent, as an empty string, but the token header is
  // left out.
  const key = getApiKey()
  const reply = await v1Request(
    'neighborhood_hub',
    'comment_list',
    {
      target_type: targetType,
      target_id: targetId || 0,
      curpage: options.page || 1,
      limit: options.limit || 20,
      key,
    },
    key ? { headers: { token: key } } : {},
  )
  const data = hubData(reply)
  const list = asArray(firstSet(...fields(data, 'comment_list', 'comments', 'list')))
  // A missing count or a plain 0 gives way to the number of rows on this page: two comments
  // without a count make 2.
  const count = firstSet(...fields(data, 'comment_count', 'count'))
  return {
    ...toListPage(reply, list.map(mapComment)),
    count: toNumber(count || list.length, list.length),
  }
}
