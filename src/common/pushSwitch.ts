import { platform } from '~/platform/current'
import { logger } from '~/platform/log'
import type { Push } from '~/platform/push'

const isIos = (): boolean => platform().device.deviceInfo().osName?.toLowerCase() === 'ios'

/** Runs what the system offers. Phones without it say so in their log. */
function ask<T>(run: (push: Required<Push>) => T): T | undefined {
  try {
    return run(platform().push as Required<Push>)
  } catch (failure) {
    logger.warn('[push] the switch of this phone failed', failure)
    return undefined
  }
}

/** Whether this phone lets pushes through. */
export const pushSwitch = {
  /** Undefined when the phone doesn't say. */
  isOn: (): boolean | undefined =>
    ask((push) => (isIos() ? push.notificationTypes() !== 0 : push.isPushOn())),

  on() {
    ask((push) => {
      if (!isIos()) push.turnPushOn()
      else if (!pushSwitch.isOn()) push.openAppSettings()
    })
  },

  /** On iOS only the member can. */
  off() {
    ask((push) => {
      if (!isIos()) push.turnPushOff()
    })
  },
}
