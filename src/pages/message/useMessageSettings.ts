import { ref, shallowRef } from 'vue'
import type { useMemberAction } from '~/common/memberAction'
import { pushSwitch } from '~/common/pushSwitch'
import {
  fetchMessageSettings,
  PUSH_SETTINGS,
  readStoredSettings,
  saveMessageSettings,
  type MessageSetting,
  type MessageSettings,
} from '~/data/messages/settings'
import { usePage } from '~/platform/page'
import { t } from '~/texts/translate'

const changed = (settings: MessageSettings, name: MessageSetting, isOn: boolean) => ({
  ...settings,
  // Whoever wants no messages wants no pushes. They come back one by one.
  ...(name === 'receive_message' &&
    !isOn &&
    Object.fromEntries(PUSH_SETTINGS.map((push) => [push, false]))),
  [name]: isOn,
})

/** What the member wants to hear of. */
export function useMessageSettings({ run, isBusy }: ReturnType<typeof useMemberAction>) {
  const page = usePage()
  const isOpen = ref(false)
  /** None as long as nobody knows them: a switch would save seven guesses. */
  const settings = shallowRef<MessageSettings>()

  async function load() {
    try {
      settings.value = await fetchMessageSettings()
    } catch {
      settings.value ??= readStoredSettings()
    }
  }

  async function save(name: MessageSetting, before: MessageSettings, wanted: MessageSettings) {
    settings.value = wanted
    try {
      const saved = await saveMessageSettings(wanted)
      settings.value = saved
      if (name === 'receive_message') pushSwitch[saved.receive_message ? 'on' : 'off']()
    } catch (failure) {
      settings.value = before
      throw failure
    }
  }

  return {
    isOpen,
    settings,
    isLoading: () => isBusy('settings'),

    open: () =>
      run('settings', async () => {
        // Another phone may have changed them, and a switch saves all seven.
        await load()
        // Who has gone on to another tab would find them open on the way back.
        isOpen.value = page.onTop
      }),

    retry: () => run('settings', load),

    async change(name: MessageSetting, isOn: boolean) {
      const before = settings.value
      if (!before) return
      const wanted = changed(before, name, isOn)
      await run('save', () => save(name, before, wanted), {
        failed: t('messageCenter.settings.saveFailed'),
      })
    },
  }
}

export type MessageSettingsState = ReturnType<typeof useMessageSettings>
