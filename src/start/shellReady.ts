import { watch } from 'vue'
import { checkConnectNetwork, listenCaptureHandle } from '../commons/device/instanceManager'
import { getSchemeURL } from '../commons/links/links'
import { addressPushes, jPushInitial } from '../commons/links/push'
import { signedInMember } from '../commons/session/signedInMember'
import { isSignedIn } from './lifecycle'

/** What begins once the native shell can be asked. Comes all at once: a link that has opened the app waits for it. */
export async function shellReady(): Promise<void> {
  // Until its rule comes anew, perhaps long after a start without a network, the last one holds.
  const rule = localStorage.getItem('COURSE_WATERMAKING')
  if (rule && isSignedIn())
    import('../store/home/screenGuard').then((guard) => guard.guardScreen(rule)).catch(() => {})
  checkConnectNetwork()
  jPushInitial()
  // Their department may be told later than their id.
  const member = [() => signedInMember()?.id, () => signedInMember()?.organization?.id]
  watch([isSignedIn, ...member], addressPushes, { immediate: true })
  getSchemeURL()
  listenCaptureHandle()
  const { default: update } = await import('./appUpdate')
  await update.iosCheckOff()
  await update.iosCheck(() => void update.checkOnlineUpdate())
}
