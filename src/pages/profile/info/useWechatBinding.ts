import { messageBox, toast } from '@/commons/screen/feedback'
import { useSending } from '@/components/form/useSending'
import { texts } from '@/i18n'
import { store } from '@/store/store'

/** Binds the member's WeChat account, or gives it up. */
export function useWechatBinding(load: () => Promise<unknown>) {
  const { send } = useSending()

  async function unbind(): Promise<void> {
    const { confirmUnBind: message, unbindWechatSucc, toast: results } = texts.profileStrings.center
    const cancel = texts.componentsStrings.componentsCancel
    if ((await messageBox({ message, cancel })) !== 'confirm') return
    if (await send(() => store.dispatch('weChatUntyingAction', {}), results.settingFail))
      void toast(unbindWechatSucc)
  }

  async function bind(): Promise<void> {
    // Whatever goes wrong in WeChat has been said by then, and leaving it is no failure.
    const code = await store.dispatch('callWechatAction').catch(() => '')
    if (!code) return
    const { settingSuccess, settingFail } = texts.profileStrings.center.toast
    const request = () => store.dispatch('bindingWechatAction', { weChat_code: code })
    if (await send(request, settingFail)) void toast(settingSuccess)
  }

  async function doBind(): Promise<void> {
    await (store.state.profile.profileMySelfMessage.unionId ? unbind() : bind())
    await load()
  }

  return { doBind }
}
