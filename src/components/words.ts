import { shownLocale } from '../texts/locale'

const pairs = {
  failed: ['没有加载成功，点这里重试', '불러오지 못했습니다. 눌러서 다시 시도하세요'],
  failedMore: ['加载失败，点这里重试', '불러오기 실패, 눌러서 다시 시도'],
} satisfies Record<string, readonly [zh: string, ko: string]>

/** What the widgets say by themselves, in the language of the moment. */
export function word(key: keyof typeof pairs): string {
  return pairs[key][shownLocale.value === 'ko' ? 1 : 0]
}
