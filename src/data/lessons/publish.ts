import { unlessGone, v1PostJson } from '~/common/v1Api'
import { isRegionName } from '../bilingual'
import type { DateRule } from '../dateRules'
import { joinPlace, streetOf, type ChosenPlace } from '../places'
import { imageNames, storedMedia, uploadedVideo, type PublishMediaItem } from '../publishMedia'
import { toNumber } from '../values'
import { fillContact } from '../viewer'
import { fetchLessonDetail } from './calls'
import type { LessonDayRule } from './post'

export const salaryModes = ['hourly', 'per_lesson', 'weekly', 'monthly', 'calendar'] as const

/** On these days so many can learn. */
export interface LessonDateRule extends DateRule {
  hiringCount: number
  /** What these days pay, where that is stored already. */
  customAmount?: number
}

export interface LessonForm {
  /** What is edited; nothing for a new post. */
  edited?: {
    postId: number
    /** As the form shows it at first, and the two parts in which it is stored. */
    place: string
    location: string
    address: string
    /** What is paid where the days are chosen one by one: the form doesn't ask for it. */
    amountByDate: number
  }
  /** One of `salaryModes`, or what an older lesson has, such as "daily": that goes back as it is. */
  salaryMode: string
  /** In yuan; of no account where the days are chosen one by one. */
  salaryAmount: string
  hiringCount: number
  dateRuleList: readonly LessonDateRule[]
  workStartTime: string
  workEndTime: string
  title: string
  body: string
  place: ChosenPlace
  contactName: string
  contactMobile: string
  media: readonly PublishMediaItem[]
}

export const emptyLesson = (): LessonForm => ({
  salaryMode: 'hourly',
  salaryAmount: '',
  hiringCount: 1,
  dateRuleList: [],
  workStartTime: '09:00',
  workEndTime: '18:00',
  title: '',
  body: '',
  place: { text: '' },
  ...fillContact('lesson'),
  media: [],
})

// Read from what is stored

const storedRule = (rule: LessonDayRule, position: number): LessonDateRule => ({
  key: `edit_${rule.ruleId || position}`,
  mode: rule.dateList.length > 1 ? 'range' : 'single',
  dates: rule.dateList,
  hiringCount: Math.max(1, rule.hiringCount),
  customAmount: rule.customAmount,
  note: rule.stateNote,
})

export async function readLesson(postId: number): Promise<LessonForm> {
  if (!postId) {
    const edited = { postId, place: '', location: '', address: '', amountByDate: 0 }
    return { ...emptyLesson(), edited }
  }
  const detail = await fetchLessonDetail(postId)
  // An answer without the post is none: saved, an empty form would wipe what is stored.
  unlessGone(detail, detail.postId)
  const known = emptyLesson()
  const place = joinPlace(detail.locationText, detail.locationAddress)
  return {
    edited: {
      postId,
      place,
      location: detail.locationText,
      address: detail.locationAddress,
      amountByDate: detail.salaryMode === 'calendar' ? detail.salaryAmount : 0,
    },
    salaryMode: detail.salaryMode,
    salaryAmount: detail.salaryAmount ? String(detail.salaryAmount) : '',
    hiringCount: Math.max(1, detail.hiringCount),
    dateRuleList: detail.dayRules.map(storedRule),
    workStartTime: detail.workStartTime || known.workStartTime,
    workEndTime: detail.workEndTime || known.workEndTime,
    title: detail.title,
    body: detail.body,
    place: { text: place },
    ...fillContact('lesson', detail),
    media: storedMedia({ ...detail, imageNames: detail.imagePaths, videoName: detail.videoPath }),
  }
}

// Sent

/** An untouched place. Some backends store all of it as the area: that ends before the street. */
function storedPlace({ location, address }: NonNullable<LessonForm['edited']>) {
  const street = streetOf(location, address)
  const hasStreet = street && !isRegionName(street) && location.endsWith(` ${street}`)
  const areaInfo = hasStreet ? location.slice(0, -street.length).trim() : location
  return { location, areaInfo, address: street }
}

function placeFields({ place: { text, place }, edited }: LessonForm) {
  const isUntouched = !place && text === edited?.place
  const { location, areaInfo, address } = isUntouched
    ? storedPlace(edited)
    : { location: text, areaInfo: text, address: place?.detailAddress || text }
  return {
    // The backend doesn't know the places of this phone.
    address_id: toNumber(place?.id),
    area_id: place?.areaId ?? 0,
    area_info: place?.areaInfo ?? areaInfo,
    province_id: place?.provinceId ?? 0,
    city_id: place?.cityId ?? 0,
    province: place?.province ?? '',
    city: place?.city ?? '',
    area: place?.area ?? '',
    township: place?.township ?? '',
    address,
    fullAddress: text,
    location,
  }
}

export async function sendLesson(form: LessonForm): Promise<void> {
  const { edited, salaryMode, dateRuleList, media } = form
  const isByDate = salaryMode === 'calendar'
  const places = dateRuleList.reduce((sum, { hiringCount }) => sum + hiringCount, 0)
  const fields = {
    salary_mode: salaryMode,
    salary_amount: isByDate ? (edited?.amountByDate ?? 0) : form.salaryAmount,
    hiring_count: isByDate ? places || 1 : form.hiringCount,
    work_start_time: form.workStartTime,
    work_end_time: form.workEndTime,
    title: form.title,
    body: form.body,
    ...placeFields(form),
    contact_name: form.contactName,
    contact_mobile: form.contactMobile,
    // The picture of a film is no photo of the lesson.
    image_paths: imageNames(media.filter(({ type }) => type === 'image')),
    video_path: uploadedVideo(media)?.serverFileId ?? '',
    day_rules: dateRuleList.map(({ dates, hiringCount, customAmount, note }) => ({
      date_list: dates,
      hiring_count: hiringCount,
      custom_amount: customAmount,
      state_note: note,
    })),
    ...(edited && { post_id: edited.postId }),
  }
  const action = edited ? 'update_post' : 'publish_post'
  await v1PostJson('member_lesson', action, fields, { withAuth: true })
}
