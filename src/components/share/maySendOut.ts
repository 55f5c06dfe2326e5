import { rootVm } from '@/commons/session/setVm'
import { store } from '@/store/store'

/** Whether the organisation lets things be shared with other apps. WeChat does that by its own menu. */
export const maySendOut = (): boolean =>
  !rootVm.isWechat && Number(store.state.sys.shareConfig?.switchOpen) === 1
