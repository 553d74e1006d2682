import { computed, reactive, ref, shallowRef } from 'vue'
import { holdTapsWhenGone } from '~/common/goneRows'
import { useLatest } from '~/common/loader'
import { ensureLoggedIn } from '~/common/loginGuard'
import { useMemberAction } from '~/common/memberAction'
import { failureText } from '~/common/records'
import { addressBookPage, withQuery } from '~/common/routes'
import { isAuthError } from '~/common/v1Api'
import type { Region } from '~/components/region/regionNames'
import { useRegions } from '~/components/region/useRegions'
import { events, notes } from '~/config/signals'
import { localizePlace } from '~/data/bilingual'
import {
  fetchAddressList,
  makeDefaultAddress,
  removeAddress,
  type MallAddress,
} from '~/data/shop/account/addresses'
import { emitEvent } from '~/platform/bus'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow, usePage } from '~/platform/page'
import { leaveNote } from '~/platform/store'
import { t } from '~/texts/translate'
import { useHere } from './useHere'

export const text = (name: string) => t(`mall.address.${name}`)

const FIRST_FEW = 4

const badges = [
  ['tagCompany', /公司|企业|大厦|中心|办公室|酒店|餐厅/],
  ['tagSchool', /学校|大学|学院/],
] as const

/** What kind of place it is; empty for one that tells nothing. */
export function resolveAddressBadge({ isDefault, address, areaInfo }: MallAddress): string {
  if (isDefault) return 'tagHome'
  return badges.find(([, words]) => words.test(`${address} ${areaInfo}`))?.[0] ?? ''
}

/** Places are kept in the language in which they were written. */
export function isAddressIn(
  { address, areaInfo, cityText }: MallAddress,
  { city, district }: Region,
) {
  const place = localizePlace(`${cityText} ${areaInfo} ${address}`)
  return [city, district].every((area) => !area || place.includes(localizePlace(area.nameZh)))
}

/** The member's delivery addresses. Pages that need one open this page to get it. */
export function useAddresses() {
  const page = usePage()
  const { query } = page
  const isChoosing = query.mode === 'select'
  /** Where a farmer brings something once, the shop's parcels needn't go from then on. */
  const isForOnce = query.source === 'produce'
  const pageUrl = withQuery(addressBookPage, query)
  const { run, isBusy } = useMemberAction(pageUrl)
  const { data, state, error, load } = useLatest(fetchAddressList)
  const regions = useRegions()
  const here = useHere(() => regions.value)

  const keyword = ref('')
  const region = shallowRef<Region>({})
  const showsAll = ref(false)

  const addresses = computed(() => data.value?.list ?? [])
  holdTapsWhenGone(() => addresses.value.map(({ id }) => id))
  const matching = computed(() => {
    const word = keyword.value.trim().toLowerCase()
    return addresses.value.filter((each) => {
      const { name, phone, address, areaInfo, detailAddress } = each
      // The place as it was written, and as the row shows it.
      const texts = [name, phone, address, localizePlace(areaInfo), detailAddress]
      return texts.join(' ').toLowerCase().includes(word) && isAddressIn(each, region.value)
    })
  })

  /** Answers whether the list is up to date. */
  async function reload(): Promise<boolean> {
    const answer = await load()
    if (!answer && state.value === 'error') {
      toast(failureText(error.value, 'message', 'errMsg') || text('loadListFailed'))
    }
    return Boolean(answer)
  }

  onPageLoad(() => {
    // Whoever goes back from the login without one shall not come to it again.
    void load().then((answer) => {
      if (answer || state.value !== 'error') return
      if (isAuthError(error.value)) void run('login', () => Promise.reject(error.value))
      else toast(failureText(error.value, 'message', 'errMsg') || text('loadListFailed'))
    })
  })
  let isFirst = true
  onPageShow(() => {
    if (!isFirst) void reload()
    isFirst = false
  })

  /** The page below finds it when it shows. */
  async function handOver(address: MallAddress) {
    if (!isChoosing || !address.id) return
    leaveNote(notes.addressChosen, address)
    emitEvent(events.addressChosen, address)
  }

  return reactive({
    /** Whether a new address is the one to use from now on: a member's very first always is. */
    addsDefault: computed(() => (isChoosing && !isForOnce) || data.value?.list.length === 0),
    state,
    reload,
    async retry() {
      if (ensureLoggedIn(pageUrl)) await reload()
    },
    regions,
    here,
    addresses,
    matching,
    shown: computed(() => (showsAll.value ? matching.value : matching.value.slice(0, FIRST_FEW))),
    showsAll,
    hasMore: computed(() => matching.value.length > FIRST_FEW),
    keyword,
    region,
    /** On the chip: what the list is narrowed to, else where the member is. */
    city: computed(() => {
      const { city, district } = region.value
      return (district ?? city ?? here.city)?.name ?? text('allCities')
    }),
    isBusy,

    choose: (address: MallAddress) =>
      run(
        'address',
        async () => {
          if (!isForOnce) await makeDefaultAddress(address.id)
          // Whoever has gone back may have chosen another one by now.
          if (page.closed) return
          await handOver(address)
          toast(text('selectedSuccess'))
          await page.leave()
        },
        { failed: text('setDefaultFailed'), renew: reload },
      ),
    setDefault: ({ id }: MallAddress) =>
      run(
        'address',
        async () => {
          await makeDefaultAddress(id)
          if (await reload()) toast(text('setDefaultSuccess'))
        },
        { failed: text('setDefaultFailed'), renew: reload },
      ),
    remove: ({ id }: MallAddress) =>
      run(
        'address',
        async () => {
          await removeAddress(id)
          if (await reload()) toast(text('removeSuccess'))
        },
        { failed: text('removeFailed'), renew: reload },
      ),

    /**
     * After a new address was saved. Answers whether the page has gone on to whoever needs it: not
     * where the member has left the form, and may be choosing another one.
     */
    async take(added: MallAddress, isWanted: () => boolean = () => true): Promise<boolean> {
      await reload()
      toast(text('addSuccess'))
      // What was typed goes out, never an older address.
      const stored = addresses.value.find(({ id }) => id === added.id) ?? added
      if (!isChoosing || !stored.id || page.closed || !isWanted()) return false
      await handOver(stored)
      await page.leave()
      return true
    },
  })
}
