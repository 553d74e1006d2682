import { makeMediaItemId } from '~/common/publish'
import type { StoredFile } from './uploads'

/** A photo or a film of a post. It goes up by itself once it is picked. */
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

interface StoredMedia {
  images: readonly string[]
  /** What the server calls them. */
  imageNames: readonly string[]
  videoSources: readonly string[]
  videoName: string
}

/** The photos and the film of a listing that is edited. */
export function storedMedia(stored: StoredMedia): PublishMediaItem[] {
  const { images, imageNames: names, videoSources, videoName } = stored
  // Beyond the names there is only the cover once more.
  const photos = images.slice(0, names.length || undefined)
  return [
    ...photos.map((url, position) => storedItem('image', { url, fileId: names[position] })),
    ...(videoSources[0] || videoName
      ? [
          storedItem('video', {
            url: videoSources[0],
            fileId: videoName,
            posterId: names[0],
            posterUrl: images[0],
          }),
        ]
      : []),
  ]
}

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

export const noPicture: SinglePicture = { fileId: '', url: '', isUploading: false }

type Media = readonly PublishMediaItem[]

/** What a post shows as its pictures, each once; where it has none, a picture of its film. */
export function imageNames(media: Media): string[] {
  const images = media.filter(({ type }) => type === 'image').map((item) => item.serverFileId)
  const posters = media.map((item) => item.serverPosterFileId)
  const names = [...new Set(images)].filter(Boolean)
  return names.length ? names : posters.filter(Boolean).slice(0, 1)
}

export const uploadedVideo = (media: Media): PublishMediaItem | undefined =>
  media.find(({ type, serverFileId }) => type === 'video' && serverFileId)
