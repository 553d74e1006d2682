import { appConfig } from '~/config/hosts'
import type { CloudCall, CloudFailure } from '~/platform/cloud'
import { platform } from '~/platform/current'
import { logger } from '~/platform/log'
import { setPendingLoginPassword } from './memberSession'
import { isUnpaidFailure } from './payment/orders'
import { asRecord } from './records'

const logsIn = ({ object, method }: Pick<CloudCall, 'object' | 'method'>): boolean =>
  object === platform().account.marks.serviceName &&
  (method.includes('loginBy') || method === 'login' || method === 'registerUser')

/** The session sync that follows a login hands the password on to the backend. */
function keepLoginPassword(call: CloudCall) {
  if (!logsIn(call)) return
  logger.log('执行登录相关云对象')
  const { password } = asRecord(call.params[0])
  if (password) setPendingLoginPassword(String(password))
}

/** A payment that is still open answers the question about its order with a failure. */
export const isUnpaidOrderQuery = ({ object, method, error }: CloudFailure): boolean =>
  object === platform().payments.serviceName && method === 'getOrder' && isUnpaidFailure(error)

function asJson(failure: CloudFailure): unknown {
  try {
    return JSON.stringify(failure)
  } catch {
    return failure
  }
}

function followFailure(failure: CloudFailure) {
  // A mistyped password must not reach the backend with the next sync of an older login.
  if (logsIn(failure)) setPendingLoginPassword('')
  if (!isUnpaidOrderQuery(failure)) logger.error('[cloud-object-fail]', asJson(failure))
  else if (appConfig.debug) logger.log('[cloud-object-pending]', asJson(failure))
}

/** Follows every cloud call for the life of the app. */
export function watchCloud() {
  const { cloud } = platform()
  if (cloud.onDatabaseError) {
    cloud.onDatabaseError(({ code, message }) => {
      logger.log('onDBError', { code, message })
      logger.error('[app-init] clientDB', code, message)
    })
  } else logger.error('[app-init] clientDB unavailable')
  cloud.interceptCalls({ before: keepLoginPassword, fail: followFailure })
}
