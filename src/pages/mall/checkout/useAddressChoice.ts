import { computed, reactive, ref, shallowRef } from 'vue'
import type { LoadState } from '~/common/loader'
import { useMemberAction } from '~/common/memberAction'
import { chooseAddressPage } from '~/common/routes'
import { notes } from '~/config/signals'
import { fetchAddressList, type MallAddress } from '~/data/shop/account/addresses'
import type { DeliveryAddress } from '~/data/shop/checkout/preview'
import { platform } from '~/platform/current'
import { takeNote } from '~/platform/store'
import { t } from '~/texts/translate'

/** Where the goods go. `changed` runs after the member has chosen another address. */
export function useAddressChoice(pageUrl: string, changed: () => void) {
  const { run, isBusy } = useMemberAction(pageUrl)
  /** Nothing before there is an answer. */
  const list = shallowRef<readonly MallAddress[]>()
  const chosen = shallowRef<DeliveryAddress>()
  const open = ref(false)

  async function load() {
    const fresh = takeNote(notes.addressChosen) as DeliveryAddress | undefined
    if (fresh?.id) chosen.value = fresh
    const saved = await fetchAddressList()
    list.value = saved.list
    if (fresh?.id) return
    // It may have been changed or removed on the page of addresses.
    const known = saved.list.find(({ id }) => id === chosen.value?.id)
    chosen.value = known ?? saved.defaultAddress ?? undefined
  }

  async function loadForChoice() {
    await load()
    if (chosen.value) changed()
  }

  /** Where the member adds an address, or changes those that are there. */
  const manage = () =>
    run('page', async () => {
      open.value = false
      await platform().router.openPage(chooseAddressPage('checkout'))
    })

  return reactive({
    list: computed(() => list.value ?? []),
    chosen,
    open,
    state: computed<LoadState>(() => (isBusy('list') ? 'loading' : list.value ? 'done' : 'error')),
    load,
    async show() {
      open.value = true
      if (list.value?.length) return
      await run('list', loadForChoice, { failed: t('mall.address.loadListFailed') })
    },
    close() {
      open.value = false
    },
    choose(address: MallAddress) {
      open.value = false
      chosen.value = address
      changed()
    },
    manage,
  })
}
