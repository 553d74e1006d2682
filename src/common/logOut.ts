/*
 * Logs the member out once they have confirmed it; if they decline, the account isn't touched.
 */
import { platform } from '~/platform/current'
import { t } from '~/texts/translate'

/** Asks first. Whether the member has gone. */
export async function logOut(): Promise<boolean> {
  const { account, feedback } = platform()
  const isSure = await feedback.confirm({
    text: t('settings.exitLogin'),
    confirmText: t('settings.logOut'),
  })
  if (isSure) await account.logout()
  return isSure
}
