import { computed, watch } from 'vue'
import { useLatest } from '~/common/loader'
import { hasMemberSession, readCurrentUser } from '~/common/session'
import { ensureApiKey } from '~/common/v1Api'
import { fetchMemberHome, type MemberHome } from '~/data/memberHome'
import { onPageShow } from '~/platform/page'
import type { ItemDetail } from '../item/useItemDetail'
import type { Scenes } from '../item/useScenes'
import { memberKey, profileFromFeedItem, withMemberHome, type MemberProfile } from './memberProfile'

const viewerUid = () => readCurrentUser()?.uid

async function fetchHome(member: MemberProfile) {
  const viewer = viewerUid()
  // Only with the backend's key does it tell the owner apart, and a fresh login has none yet.
  if (hasMemberSession()) await ensureApiKey()
  const { storeId, memberId, memberName, name } = member
  const query = { storeId, memberId, memberName: memberName || name, limit: 6 }
  return { key: memberKey(member), viewer, home: await fetchMemberHome(query) }
}

/** The home of the item's seller, loaded when it is first looked at. */
export function useSellerHome({ detailItem }: Pick<ItemDetail, 'detailItem'>, scenes: Scenes) {
  const { data, state, load } = useLatest(fetchHome)
  const seller = computed(() => profileFromFeedItem(detailItem.value))
  const key = computed(() => memberKey(seller.value))

  /** Nothing while only another member's home is there. */
  const home = computed(() => (data.value?.key === key.value ? data.value.home : undefined))

  async function loadMemberHomeData() {
    if (scenes.sceneIndex.value !== 1 || !detailItem.value) return
    if (!home.value || data.value?.viewer !== viewerUid()) await load(seller.value)
  }
  watch([scenes.sceneIndex, key], loadMemberHomeData)
  onPageShow(loadMemberHomeData)

  return {
    home,
    isLoading: computed(() => !home.value && state.value !== 'error'),
    memberProfile: computed(() =>
      home.value ? withMemberHome(seller.value, home.value) : seller.value,
    ),
    reload: () => load(seller.value),
    /** Changes the home that shows now, unless another one shows by the time of the change. */
    createUpdate() {
      const shown = key.value
      return (change: (home: MemberHome) => MemberHome) => {
        if (data.value?.key !== shown) return
        data.value = { ...data.value, home: change(data.value.home) }
      }
    },
  }
}

export type SellerHome = ReturnType<typeof useSellerHome>
