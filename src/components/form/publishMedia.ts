import { makeMediaItemId } from '~/common/publish'
import type { KindName } from '~/config/kinds'
import type { StoredFile } from '~/data/uploads'

/** A photo or a film of a post. It is on its way to the server as soon as it is picked. */
export interface PublishMediaItem {
  id: string
  type: 'image' | 'video'
  /** A file of this phone, or the address of one that was stored before. */
  url: string
  /** What a film shows before it plays. */
  posterUrl: string
  uploadStatus: 'uploading' | 'done' | 'fail'
  serverFileId: string
  serverFileUrl: string
  serverPosterFileId: string
  serverPosterUrl: string
}

/** What a form takes. Where the forms differ, the first ones are the rule. */
export interface MediaRules {
  kind: KindName
  /** Photos and the film together. */
  max: 1 | 9
  /** One film may be among them. */
  hasVideo?: boolean
  /** A mixed pick stays in its order; else its film comes first. */
  keepsOrder?: boolean
  /** Films from the album are made smaller too, not only those shot for this post. */
  shrinksAll?: boolean
  /** The tile alone says that an upload has failed. */
  isQuiet?: boolean
}

const nothingStored = {
  serverFileId: '',
  serverFileUrl: '',
  serverPosterFileId: '',
  serverPosterUrl: '',
}

export const pickedItem = (
  type: PublishMediaItem['type'],
  url: string,
  posterUrl = '',
): PublishMediaItem => ({
  id: makeMediaItemId(type),
  type,
  url,
  posterUrl,
  uploadStatus: 'uploading',
  ...nothingStored,
})

/** What a post that is edited shows already. */
export const storedItem = (
  type: PublishMediaItem['type'],
  { fileId, url, posterId = '', posterUrl = '' }: Partial<StoredFile>,
): PublishMediaItem => ({
  ...pickedItem(type, url ?? '', posterUrl),
  uploadStatus: 'done',
  serverFileId: fileId ?? '',
  serverFileUrl: url ?? '',
  serverPosterFileId: posterId,
  serverPosterUrl: posterUrl,
})

/** The picture that stands for it; empty for a film without any. */
export const previewOf = (item: PublishMediaItem): string =>
  item.type === 'image' ? item.url : item.posterUrl || item.serverPosterUrl

/** The picture of a dish or a product. */
export interface SinglePicture {
  /** Empty for none. */
  fileId: string
  url: string
  /** Until it ends, its dish can't be saved. */
  isUploading: boolean
}
