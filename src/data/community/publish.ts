/*
 * Holds the forms for the five kinds of post and sends them to the backend. A page starts from one
 * of the empty forms, fills it in and hands it to the matching send function. That one trims the
 * texts with `written`, spells out the area with placeFields, adds what its kind needs and goes
 * through `publish`, which answers with the new id. Pictures and films must be uploaded
 * beforehand, since only their names and addresses on the server are sent.
 */
import { plainDigits } from '~/common/amount'
import { isAhead } from '~/common/dates'
import { v1PostJson, v1Request } from '~/common/v1Api'
import { imageNames, uploadedVideo, type PublishMediaItem } from '../publishMedia'
import { asArray, asRecord, numberIn, textIn } from '../values'

/** City and district of a post, and where in it the member is, if the phone found it. */
export interface PostArea {
  cityId: number
  districtId: number
  city: string
  district: string
  /** What the place is called that the phone found; empty for an area that was picked. */
  found: string
  latitude: number
  longitude: number
}

/**
 * Also used by placeFields as the position of an area that was picked by hand.
 */
export const noArea: PostArea = {
  cityId: 0,
  districtId: 0,
  city: '',
  district: '',
  found: '',
  latitude: 0,
  longitude: 0,
}

/** What the backend calls it; classes of life posts have numbers. */
export interface Topic {
  code: string
  name: string
}
const noTopic: Topic = { code: '', name: '' }

interface PostForm {
  title: string
  description: string
  area: PostArea
  media: readonly PublishMediaItem[]
}

export interface LifePostForm extends PostForm {
  topic: Topic
}
export interface ArticleForm extends PostForm {
  cafeId: number
  boardCode: string
}
export type CafeForm = PostForm

export interface BusinessForm extends PostForm {
  topic: Topic
  detailAddress: string
  phone: string
  workingTime: string
}
export interface MeetingForm extends PostForm {
  topic: Topic
  detailAddress: string
  schedule: { mode: 'single' | 'range' | 'multi'; dates: readonly string[] }
  startTime: string
  endTime: string
  attendeeLimit: string
}

/**
 * Shared by the empty forms: the spreads copy only the top level, and emptyCafe hands out this
 * very object. A form therefore has to be changed by making a new one, never in place.
 */
const emptyPost: PostForm = { title: '', description: '', area: noArea, media: [] }

export const emptyLifePost = (): LifePostForm => ({ ...emptyPost, topic: noTopic })
export const emptyArticle = (cafeId: number, boardCode: string): ArticleForm => ({
  ...emptyPost,
  cafeId,
  boardCode,
})
export const emptyCafe = (): CafeForm => emptyPost
export const emptyBusiness = (): BusinessForm => ({
  ...emptyPost,
  topic: noTopic,
  detailAddress: '',
  phone: '',
  workingTime: '',
})
export const emptyMeeting = (): MeetingForm => ({
  ...emptyPost,
  topic: { code: 'general', name: '' },
  detailAddress: '',
  schedule: { mode: 'single', dates: [] },
  startTime: '',
  endTime: '',
  attendeeLimit: '',
})

/**
 * The names double as keys of the reply: "class" is read from class_list.
 */
export type TopicList = 'class' | 'business_category' | 'meeting_category'

/** What posts of the neighbourhood can be about, list by list. */
export async function fetchTopics(): Promise<Record<TopicList, Topic[]>> {
  const reply = await v1Request('member_neighborhood_hub', 'life_meta', {}, { withAuth: true })
  const topicsOf = (list: TopicList) =>
    asArray(asRecord(reply.data)[`${list}_list`]).map((row) => ({
      code: textIn(row, 'code', 'class_id'),
      name: textIn(row, 'name', 'class_name'),
    }))
  return {
    class: topicsOf('class'),
    business_category: topicsOf('business_category'),
    meeting_category: topicsOf('meeting_category'),
  }
}

/** A city that is its own district names itself once. */
function placeFields({ area }: PostForm, detailAddress = '') {
  const { cityId, districtId, city } = area
  // With the same name for both, "A" and "A", the address reads "A" and not "A A"; the `area`
  // field below then falls back on the city.
  const district = area.district === city ? '' : area.district
  const joined = (...parts: string[]) => parts.filter(Boolean).join(' ')
  const areaInfo = joined(city, district)
  const address = joined(areaInfo, detailAddress.trim())
  // Coordinates go out only when the phone found the place. For a picked area they are all 0, even
  // if the form still holds some, so that a post isn't pinned to where the member happens to be.
  const { latitude, longitude } = area.found ? area : noArea
  return {
    location: address,
    area_id: districtId || cityId,
    city_id: cityId,
    province_id: 0,
    province: '',
    city,
    area: district || city,
    area_info: areaInfo,
    addressinfo: detailAddress.trim(),
    address,
    latitude,
    longitude,
    lat: latitude,
    lng: longitude,
  }
}

const written = ({ title, description }: PostForm) => ({
  title: title.trim(),
  body: description.trim(),
})

/**
 * The id has another name for each kind of post, so the names are tried in turn.
 */
async function publish(controller: string, action: string, fields: object): Promise<number> {
  const reply = await v1PostJson(controller, action, { ...fields }, { withAuth: true })
  return numberIn(reply.data, 'article_id', 'store_id', 'group_id', 'cafe_id', 'theme_id')
}

/** The picture that a group shows, where the server has it. */
const coverUrl = ({ media }: PostForm) =>
  media.find(({ type }) => type === 'image')?.serverFileUrl ?? ''
/**
 * Films are left out here; sendLifePost is the one that sends them, in fields of their own.
 */
const photosOf = ({ media }: PostForm) => imageNames(media.filter(({ type }) => type === 'image'))

export function sendLifePost(form: LifePostForm): Promise<number> {
  const video = uploadedVideo(form.media)
  // The film's poster goes after the photos. The filter drops the empty name of a missing poster,
  // and the Set below drops a poster that was also chosen as a photo: p.jpg and p.jpg become one.
  const pictures = [...photosOf(form), video?.serverPosterFileId ?? ''].filter(Boolean)
  return publish('member_neighborhood_hub', 'publish_life', {
    ...written(form),
    ...placeFields(form),
    class_id: Number(form.topic.code) || 0,
    class_name: form.topic.name,
    image_paths: [...new Set(pictures)],
    video_path: video?.serverFileId ?? '',
    video_url: video?.serverFileUrl ?? '',
  })
}

export const sendArticle = (form: ArticleForm): Promise<number> =>
  publish('member_community_hub', 'publish_post', {
    ...written(form),
    post_type: 'postMain',
    board_code: form.boardCode,
    cafe_id: form.cafeId,
    ...placeFields(form),
    image_ids: photosOf(form),
  })

export const sendCafe = (form: CafeForm): Promise<number> =>
  publish('member_community_hub', 'create_cafe', {
    ...written(form),
    ...placeFields(form),
    image_ids: photosOf(form),
    cover_url: coverUrl(form),
  })

/**
 * A business shows a single picture, the first photo, and sends it by name rather than by address.
 * Without a topic it is filed under "life".
 */
export const sendBusiness = (form: BusinessForm): Promise<number> =>
  publish('member_neighborhood_hub', 'create_business', {
    ...written(form),
    ...placeFields(form, form.detailAddress),
    business_category: form.topic.code || 'life',
    phone: form.phone.trim(),
    working_time: form.workingTime.trim(),
    cover_path: photosOf(form)[0] ?? '',
  })

/** In seconds; 0 without a day or a time. */
function timestamp(day = '', time = ''): number {
  // A text such as "2099-05-01T18:00" names no time zone, so it is read on the phone's clock. A
  // day or time that can't be read gives NaN and ends up as 0, like a missing one.
  const start = day && time ? new Date(`${day}T${time}`).getTime() : NaN
  return Number.isNaN(start) ? 0 : Math.floor(start / 1000)
}

/** Days that went by while the form stood open are none of the meeting's. */
const daysAhead = ({ schedule }: MeetingForm) => schedule.dates.filter(isAhead)

/** When a meeting begins, and when its last day ends. */
export function meetingTimes(form: MeetingForm) {
  // The first and last entries are taken as they stand, so the form's dates have to be in
  // ascending order. If no day is left, both times are 0.
  const days = daysAhead(form)
  return { start: timestamp(days[0], form.startTime), end: timestamp(days.at(-1), form.endTime) }
}

export function sendMeeting(form: MeetingForm): Promise<number> {
  const { schedule, startTime, endTime, attendeeLimit } = form
  const { start, end } = meetingTimes(form)
  const { title, body } = written(form)
  // An end that isn't later than the start is sent as 0: one day from 18:00 to 18:00 has no end.
  // The limit is 0, which lets everybody in, for an empty text or one without digits, and it never
  // goes below that.
  return publish('member_neighborhood_hub', 'create_meeting', {
    title,
    body,
    ...placeFields(form, form.detailAddress),
    group_category: form.topic.code,
    cover_url: coverUrl(form),
    schedule_title: title,
    start_time: start,
    end_time: end > start ? end : 0,
    date_selection_mode: schedule.mode,
    schedule_dates: daysAhead(form),
    schedule_time: startTime,
    schedule_end_time: endTime,
    attendee_limit: Math.max(0, Number.parseInt(plainDigits(attendeeLimit)) || 0),
  })
}
