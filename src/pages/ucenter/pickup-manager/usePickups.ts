import { computed, reactive, ref, shallowReactive, shallowRef } from 'vue'
import { useLatest } from '~/common/loader'
import { ensureLoggedIn } from '~/common/loginGuard'
import { useMemberAction } from '~/common/memberAction'
import { failureText } from '~/common/records'
import {
  fetchPickups,
  fetchSellerTasks,
  isRunnerRefusal,
  updatePickupStatus,
  type PickupRegion,
  type PickupSellerGroup,
  type PickupTask,
} from '~/data/pickup'
import type { LooseRecord } from '~/data/values'
import { openUsedItemDetail } from '~/data/visits'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageShow } from '~/platform/page'
import { t } from '~/texts/translate'
import { groupCurrentStatusFilter, groupPrimaryStatus, statusText, text } from './steps'
import type { PickupStep } from './steps'

const PAGE = '/pages/ucenter/pickup-manager/pickup-manager'

interface Change {
  /** Which button turns. */
  key: string
  fields: LooseRecord
}

/** The sellers that a runner visits, and what is to be fetched there. */
export function usePickups() {
  const { run, isBusy } = useMemberAction(PAGE)
  const region = shallowRef<PickupRegion>({ city: '', district: '' })
  const list = useLatest(() => fetchPickups(region.value))
  const groups = computed(() => list.data.value?.groups ?? [])

  /** Why somebody who is no runner has nothing here: another try wouldn't help. */
  const refusal = computed(() =>
    isRunnerRefusal(list.error.value) ? failureText(list.error.value, 'message') : '',
  )

  const expandedId = ref(0)
  const tasks = shallowReactive(new Map<number, readonly PickupTask[]>())
  const open = useLatest(async (id: number) => {
    const asked = list.data.value
    const found = await fetchSellerTasks(id, region.value)
    // Another list has come since: these belong to another district, or to steps that are done.
    if (list.data.value === asked) tasks.set(id, found)
  })

  function loadTasks() {
    const id = expandedId.value
    if (groups.value.some(({ sellerMemberId }) => sellerMemberId === id)) return open.load(id)
    expandedId.value = 0
    return undefined
  }

  async function refresh() {
    if (!ensureLoggedIn(PAGE)) return
    if (await list.load()) {
      // The open seller's things stay until the new ones are there: else the page jumps to its top.
      for (const id of tasks.keys()) if (id !== expandedId.value) tasks.delete(id)
      await loadTasks()
      if (open.state.value === 'error') tasks.delete(expandedId.value)
    } else if (list.state.value === 'error' && groups.value.length) {
      toast(failureText(list.error.value, 'message') || t('common.failed'))
    }
  }

  function show(chosen: PickupRegion) {
    const { city, district } = region.value
    if (city === chosen.city && district === chosen.district) return
    region.value = chosen
    expandedId.value = 0
    tasks.clear()
    // The sellers of the last place would stand under the new one.
    if (list.data.value) list.data.value = { ...list.data.value, groups: [] }
    void list.load()
  }

  onPageShow(() => {
    if (!list.data.value && list.state.value !== 'loading') void list.load()
    // Whoever comes back may have logged in again.
    if (open.state.value === 'error') void loadTasks()
  })

  /** What is waiting for the runner to say how it goes back. */
  const returning = shallowRef<Change>()

  /** One change at a time, whichever thing it is about. */
  const send = ({ key, fields }: Change) =>
    run(
      key,
      async () => {
        await updatePickupStatus(fields)
        returning.value = undefined
        toast(text('updated'))
        await refresh()
      },
      { renew: refresh },
    )

  async function change(step: PickupStep, task: Change) {
    await run('change', async () => {
      if (step === 'cancel_completed') {
        returning.value = task
        return
      }
      const isSure = await platform().feedback.confirm({
        title: text('confirmTitle'),
        text:
          step === 'cancelled'
            ? text('cancelConfirm')
            : t('pickupManager.confirmStatus', { status: statusText(step) }),
        confirmText: t('common.confirm'),
      })
      if (isSure) await send(task)
    })
  }

  return reactive({
    region,
    cityTabs: computed(() => list.data.value?.cityTabs ?? []),
    districtTabs: computed(() => list.data.value?.districtTabs ?? []),
    groups,
    state: computed(() => (refusal.value ? 'done' : list.state.value)),
    emptyText: computed(() => refusal.value || text('empty')),
    refresh,
    chooseCity: (city: string) => show({ city, district: '' }),
    chooseDistrict: (district: string) => show({ city: region.value.city, district }),

    expandedId,
    tasksOf: (group: PickupSellerGroup) => tasks.get(group.sellerMemberId),
    tasksState: open.state,
    toggle(id: number) {
      // Those that are just being loaded anew are old, and their answer may get lost.
      if (open.state.value === 'loading') tasks.delete(expandedId.value)
      expandedId.value = expandedId.value === id ? 0 : id
      if (expandedId.value && !tasks.has(id)) void open.load(id)
    },
    retryTasks: () => ensureLoggedIn(PAGE) && void loadTasks(),

    isBusy,
    changeGroup({ sellerMemberId, statusCounts }: PickupSellerGroup, step: PickupStep) {
      const status = groupPrimaryStatus(statusCounts)
      return change(step, {
        key: `group-${sellerMemberId}-${step}`,
        fields: {
          sellerMemberId,
          ...region.value,
          status: step,
          currentStatus: groupCurrentStatusFilter(step, status),
        },
      })
    },
    changeTask: ({ id, status }: PickupTask, step: PickupStep) =>
      change(step, {
        key: `item-${id}-${step}`,
        fields: { pickupId: id, status: step, currentStatus: status },
      }),

    returning,
    giveBack: (fields: LooseRecord) =>
      run('change', async () => {
        const task = returning.value
        if (task) await send({ ...task, fields: { ...task.fields, ...fields } })
      }),

    call: (phone: string) =>
      platform()
        .clipboard.callPhone(phone.replace(/\s/g, ''))
        .catch(() => toast(t('common.failed'))),
    openItem: ({ itemsId: id, commonId, title, cover, price }: PickupTask) =>
      run('open', () => openUsedItemDetail({ id, commonId, title, cover, price })),
  })
}
