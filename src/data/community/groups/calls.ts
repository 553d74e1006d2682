/*
 * Requests the details of a meeting or a cafe, maps the reply and passes the result through
 * unlessGone. Mapping comes first because the title handed to that check is taken from the mapped
 * detail.
 */
import { getApiKey } from '~/common/memberSession'
import { unlessGone, v1Request } from '~/common/v1Api'
import { mapCafeDetail, type CafeDetail } from './cafe'
import { mapMeetingDetail, type MeetingDetail } from './meeting'

// Open to visitors; with the viewer's key the backend tells what they are to the group.

export async function fetchMeetingDetail(groupId: number): Promise<MeetingDetail> {
  // Without a key neither the field nor the header is sent: spreading an empty string adds
  // nothing.
  const key = getApiKey()
  const { data } = await v1Request(
    'neighborhood_hub',
    'meeting_detail',
    { group_id: groupId, ...(key && { key }) },
    key ? { headers: { token: key } } : {},
  )
  const meeting = mapMeetingDetail(data, groupId)
  return unlessGone(meeting, meeting.title)
}

export async function fetchCafeDetail(
  cafeId: number,
  options: { regionText?: string } = {},
): Promise<CafeDetail> {
  // Here the key is sent as a field even when empty, and never as a header.
  const { data } = await v1Request('community_hub', 'cafe_detail', {
    cafe_id: cafeId,
    region_text: options.regionText || '',
    key: getApiKey(),
  })
  const cafe = mapCafeDetail(data)
  return unlessGone(cafe, cafe.title)
}
