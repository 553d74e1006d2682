/*
 * Takes a sent photo or video, stores it and answers with its name, path and address. keepUpload
 * decides which of the two it is, and checks a photo's first bytes before anything is stored, so a
 * refused one leaves nothing behind. A video also gets a drawn poster, stored as a file of its
 * own.
 */
import { keepFile, pictureUrl, videoUrl } from './files'
import { members, refuse, text, type Actions, type Call, type SentFile } from './wire'
import type { World } from './world'

const videoEnding = /\.(mp4|mov|m4v|webm|avi|3gp)$/i

/** How the photos begin that every browser draws: JPEG, PNG, GIF, WebP and AVIF. */
const drawable = /^(\xff\xd8\xff|\x89PNG|GIF8|RIFF....WEBP|....ftypavi[fs])/s

/**
 * latin1 turns each byte into one character, so the pattern can name bytes such as \xff. Twelve
 * bytes suffice for the longest forms: RIFF, four of any value, WEBP. Those four may include a
 * line break, which the pattern's `s` flag lets the dots match.
 */
const canBeDrawn = ({ content }: SentFile) =>
  drawable.test(Buffer.from(content.subarray(0, 12)).toString('latin1'))

/** Nothing here can take a frame out of a video. */
const poster = `<svg xmlns="http://www.w3.org/2000/svg" width="1280" height="720">
  <rect width="1280" height="720" fill="#2B333B"/>
  <path d="M0 560 360 330 620 520 880 380 1280 600V720H0Z" fill="#3A444E"/>
  <circle cx="980" cy="190" r="64" fill="#4A5661"/>
</svg>`

const keepPoster = (world: World) =>
  keepFile(world, {
    name: 'poster.svg',
    type: 'image/svg+xml',
    content: new TextEncoder().encode(poster),
  })

/** Keeps the sent file; the reply is the same for every upload. */
export function keepUpload(call: Call) {
  const { file } = call
  if (!file) return refuse('没有收到文件，请重新选择', '파일을 받지 못했어요. 다시 선택해 주세요')
  const ending = `.${text(call, 'upload_file_ext')}`
  // One sign is enough, since a client may send a vague type: a file named "blob" with the field
  // "mp4" counts as a video through ".mp4". Without the field the ending is a bare dot and matches
  // nothing.
  const isVideo =
    file.type.startsWith('video/') || [file.name, ending].some((each) => videoEnding.test(each))
  // Only photos are checked by content; a video is accepted by its type or ending.
  if (!isVideo && !canBeDrawn(file)) {
    refuse('这张照片打不开，请换一张', '이 사진은 열 수 없어요. 다른 사진을 골라 주세요')
  }
  const name = keepFile(call.world, file)
  if (!isVideo) {
    // The name and path end in .jpg whatever the photo's format, while the address is made from
    // the bare stored name.
    const image = { name: `${name}.jpg`, path: `common/${name}.jpg`, url: pictureUrl(call, name) }
    return {
      file_name: image.name,
      file_path: image.path,
      file_url: image.url,
      file_type: 'image',
      media_type: 'image',
      image_name: image.name,
      image_path: image.path,
      image_url: image.url,
    }
  }
  const frame = keepPoster(call.world)
  const video = {
    name: `${name}.mp4`,
    path: `video/${name}.mp4`,
    url: videoUrl(call, `${name}.mp4`),
  }
  // The general `file_` fields repeat the `video_` ones, as they do for images, so a client may
  // read either set.
  return {
    file_name: video.name,
    file_path: video.path,
    file_url: video.url,
    file_type: 'video',
    media_type: 'video',
    video_name: video.name,
    video_path: video.path,
    video_url: video.url,
    poster_name: `${frame}.jpg`,
    poster_url: pictureUrl(call, frame),
  }
}

const upload = members((call) => ({ data: keepUpload(call) }))

/**
 * The paths share one handler: the file decides the kind of reply, so a video sent to an image
 * path is still answered as a video.
 */
export const uploadActions: Actions = {
  'member_personal_store/image_upload': upload,
  'member_personal_store/video_upload': upload,
  'member_pension/image_upload': upload,
  'member_pension/video_upload': upload,
  'member_agriculture/image_upload': upload,
  'member_agriculture/video_upload': upload,
  'member_lesson/image_upload': upload,
  'member_lesson/video_upload': upload,
  'member_community_hub/image_upload': upload,
  'member_community_hub/video_upload': upload,
  'member_neighborhood_hub/image_upload': upload,
  'member_neighborhood_hub/life_image_upload': upload,
  'member_neighborhood_hub/life_video_upload': upload,
  'member_evaluate/save_img': upload,
  'member_pickup/media_upload': upload,
}
