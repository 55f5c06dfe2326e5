import { getLocalBackendUrl } from '@/commons/addresses/globalMethods'
import { startPlugin } from '@/commons/plugin/plugins'
import { keptSession } from '@/commons/session/keptSession'
import { isIOS } from '@/platform/env'
import { keep } from '@/platform/storage'

interface ScreenRule {
  enablePrevent?: string | number
  appscreen?: string | number
  watermarkText?: string
  vedioMethod?: string
}

/** The native side keeps screenshots off and draws the watermark. */
export function guardScreen(value: string): void {
  // An organisation may have withdrawn it.
  const text = value || '{}'
  keep('COURSE_WATERMAKING', text)
  const rule = JSON.parse(text) as ScreenRule
  const member = keptSession()?.currentUser
  if (!member) return
  const mark = {
    ...rule,
    text: rule.watermarkText,
    vedioMethod: rule.vedioMethod || undefined,
    // Of a member who has signed out only the id is left.
    defaultText: member.fullName ? `${member.fullName}-${member.organization?.name ?? ''}` : '',
  }
  const isGuarded = Number(rule.enablePrevent) === 1 && Number(rule.appscreen) === 1
  keep('enablePrevent', String(isGuarded))
  startPlugin('enablePrevent', { androidParams: [isGuarded] })
  if (isIOS)
    void import('@/commons/device/instanceManager').then((device) => device.coverRecorded())
  const params: [string, string] = [JSON.stringify(mark), getLocalBackendUrl()]
  startPlugin('setWaterMask', { androidParams: params, iosParams: params })
}
