import { reactive } from 'vue'
import type { UsedCategory } from '~/data/usedGoods/home'
import { t } from '~/texts/translate'
import { subFilters, type HomeTab } from './kinds'

/** A choice under the tabs. The first of them leaves everything in. */
export interface HomeSubcategoryTab {
  key: string
  name: string
  categoryId?: number
  filterValue?: string
}

const ALL = 'all'

/** Each tab keeps what was chosen in it for as long as the page lives. */
export function useSubcategories(categories: () => readonly UsedCategory[]) {
  const chosen = reactive(new Map<HomeTab, HomeSubcategoryTab>())

  function ownSubcategories(tab: HomeTab): HomeSubcategoryTab[] {
    if (tab !== 'usedThing') {
      const choices = subFilters[tab]?.choices ?? []
      return choices.map(({ value, textKey }) => ({
        key: value,
        name: t(textKey),
        filterValue: value,
      }))
    }
    return categories()
      .filter(({ id, name }) => id > 0 && name)
      .map(({ id, name }) => ({ key: `category-${id}`, name, categoryId: id }))
  }

  return {
    buildSubcategoryTabs(tab: HomeTab): HomeSubcategoryTab[] {
      const own = ownSubcategories(tab)
      return own.length ? [{ key: ALL, name: t('homeUI.tabs.all') }, ...own] : []
    },
    chosenIn: (tab: HomeTab) => chosen.get(tab),
    chosenKey: (tab: HomeTab): string => chosen.get(tab)?.key ?? ALL,
    choose: (tab: HomeTab, choice: HomeSubcategoryTab) => void chosen.set(tab, choice),
  }
}
