import { ref } from 'vue'
import { lastSending } from '@/commons/keeping/outbox'
import { messageBox } from '@/commons/screen/feedback'
import { rootVm } from '@/commons/session/setVm'
import { settings } from '@/commons/session/settings'
import { texts } from '@/i18n'
import { store } from '@/store/store'
import { useBackCloses } from '../view/useBackCloses'

/** Signs the member out, once what they did here has arrived, or they know that it hasn't. */
export function useSignOut() {
  const isLeaving = ref(false)
  // A step back would lead into a session that ends any moment.
  useBackCloses(
    () => isLeaving.value,
    () => {},
  )

  async function maySignOut(): Promise<boolean> {
    rootVm.loaded = true
    const isUnsent = await lastSending().finally(() => (rootVm.loaded = false))
    if (!isUnsent) return true
    const {
      tips: title,
      unsentWork: message,
      logoutConfirm: confirm,
    } = texts.profileStrings.setting
    const cancel = texts.componentsStrings.componentsCancel
    return (await messageBox({ title, message, confirm, cancel })) === 'confirm'
  }

  /** `next`: the sign-in of another organisation, if that follows. */
  return async (next?: { fromQrScan: 'login'; organization: string }): Promise<void> => {
    const { client_id: clientId } = settings().global
    isLeaving.value = true
    try {
      if (await maySignOut()) await store.dispatch('logout', { clientId, ...next })
    } finally {
      isLeaving.value = false
    }
  }
}
