import { storedName } from './files'
import { showContact, type Listing } from './listings'
import type { Member } from './members'
import { regionIn, regionName } from './regions'
import { nested, number, refuse, text, texts, type Call } from './wire'
import { now } from './world'

/** What the form of a new listing is laid over. */
export const emptyListing = (member: Member, rows: readonly Listing[]): Listing => ({
  id: Math.max(...rows.map(({ id }) => id)) + 1,
  ownerId: member.member_id,
  title: '',
  subtitle: '',
  body: '',
  region: '',
  address: '',
  pictures: [],
  addedAt: now(),
  views: 0,
})

/** An address often names its region once more. */
function withoutRegion(address: string, region: string) {
  return `${address} `.startsWith(`${region} `) ? address.slice(region.length).trim() : address
}

/** Without the id of an area the region stays as it is; a new one is what the member has written. */
function editPlace(call: Call, listing: Listing) {
  const written = text(call, 'area_info', 'fullAddress', 'location')
  listing.region =
    regionName(number(call, 'area_id')) || listing.region || regionIn(written) || written
  listing.address = withoutRegion(text(call, 'addressinfo', 'address'), listing.region)
}

/** Lays a form over what is stored: the part that all listings have. */
export function editListing(call: Call, listing: Listing) {
  listing.title = text(call, 'title')
  listing.body = text(call, 'body')
  if (!listing.title || !listing.body) refuse('请填写标题和说明', '제목과 설명을 입력해 주세요')
  editPlace(call, listing)
  const known = showContact(call.world, listing.ownerId, listing.contact)
  listing.contact = {
    name: text(call, 'contact_name') || known.contact_name,
    mobile: text(call, 'contact_mobile') || known.contact_mobile,
  }
  listing.pictures = texts(call, call.fields.image_paths ? 'image_paths' : 'image_names').map(
    storedName,
  )
  listing.video = storedName(text(call, 'items_video', 'video_path')) || undefined
  listing.editedAt = now()
}

/** The records of a list field, to be read as a call's own fields are. */
export const rowsOf = (call: Pick<Call, 'fields'>, name: string) => {
  const list = nested(call, name)
  return (Array.isArray(list) ? list : []).map((row) => ({
    fields: (typeof row === 'object' && row ? row : {}) as Record<string, unknown>,
  }))
}
