import { computed, reactive } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import { addressBookPage, withQuery } from '~/common/routes'
import { withoutMarks } from '~/common/text'
import { isUnanswered } from '~/common/v1Api'
import { findArea } from '~/components/form/area'
import { useForm } from '~/components/form/useForm'
import type { ChosenArea } from '~/components/region/locateArea'
import {
  addAddress,
  fetchAddressList,
  type MallAddress,
  type NewAddress,
} from '~/data/shop/account/addresses'
import type { NamedRegion } from '~/data/regions'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { usePage } from '~/platform/page'
import { needsDistrict, parcelArea } from './areas'
import { text } from './useAddresses'

export interface AddressForm {
  area: ChosenArea
  /** Where the phone found it; 0 for an area that was picked. */
  longitude: number
  latitude: number
  /** Pasted in place of an area. */
  baseAddress: string
  detailAddress: string
  name: string
  gender: 'male' | 'female'
  phone: string
  tag: 'home' | 'company'
}

const emptyForm = (): AddressForm => ({
  area: { cityId: 0, districtId: 0 },
  longitude: 0,
  latitude: 0,
  baseAddress: '',
  detailAddress: '',
  name: '',
  gender: 'male',
  phone: '',
  tag: 'home',
})

/** The area, with what was pasted unless one says the other. */
export function joinArea(area: string, pasted: string): string {
  if (!pasted || area.includes(pasted)) return area
  return !area || pasted.includes(area) ? pasted : `${area} ${pasted}`
}

const typedFields = ['name', 'phone', 'areaInfo', 'detailAddress'] as const

interface FormOptions {
  regions: () => readonly NamedRegion[]
  /** Whether the new address is the one to use from now on. */
  isDefault: () => boolean
  saved: (address: MallAddress) => Promise<unknown>
}

export function useAddressForm({ regions, isDefault, saved }: FormOptions) {
  const form = reactive(emptyForm())
  const { run } = useMemberAction(withQuery(addressBookPage, usePage().query))

  const areaInfo = computed(() =>
    joinArea(parcelArea(regions(), form.area), form.baseAddress.trim()),
  )
  const needed = (value: string) => (value.trim() ? '' : text('fillAll'))

  /** The last try got no answer: the address may be stored all the same. */
  let isUnsure = false

  async function add(address: NewAddress): Promise<MallAddress> {
    if (isUnsure) {
      const { list } = await fetchAddressList()
      const stored = list.find((each) => typedFields.every((name) => each[name] === address[name]))
      if (stored) return stored
    }
    try {
      return await addAddress(address)
    } catch (failure) {
      isUnsure = isUnanswered(failure)
      throw failure
    }
  }

  async function save() {
    const { city, district } = findArea(regions(), form.area)
    const added = await add({
      name: form.name.trim(),
      phone: form.phone.trim(),
      areaInfo: areaInfo.value,
      detailAddress: form.detailAddress.trim(),
      cityId: city?.id ?? 0,
      areaId: district?.id ?? city?.id ?? 0,
      cityText: city?.name ?? '',
      areaText: district?.name || areaInfo.value,
      longitude: form.longitude,
      latitude: form.latitude,
      isDefault: isDefault(),
    })
    await saved(added)
  }

  const { messages, busy, submit } = useForm({
    check: () => ({
      // The built-in list, which stands in at first, knows fewer districts than the backend's.
      area: needsDistrict(regions(), form.area) ? text('districtHint') : needed(areaInfo.value),
      detailAddress: needed(form.detailAddress),
      name: needed(form.name),
      phone: needed(form.phone),
    }),
    send: () => run('save', save, { failed: text('addFailed') }),
  })

  return {
    form,
    areaInfo,
    messages,
    busy,
    submit,
    reset: () => void Object.assign(form, emptyForm()),

    /** Into the first field that is still empty; after what stands there, when none is. */
    async paste() {
      try {
        const pasted = withoutMarks(await platform().clipboard.readClipboard()).trim()
        if (!pasted) return toast(text('pasteEmpty'))
        if (!areaInfo.value) form.baseAddress = pasted
        else form.detailAddress = `${form.detailAddress} ${pasted}`.trim()
        toast(text('pasteSuccess'))
      } catch {
        toast(text('pasteFailed'))
      }
    },
  }
}
