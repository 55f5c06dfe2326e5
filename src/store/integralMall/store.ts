import { lazily } from '../lazily'

export const integralMall = {
  state: {},
  actions: {
    ...lazily(() => import('./businessNotice'), {
      loadNoticeList: 0,
      getSysNotice: 0,
      readBusinessNotice: 0,
    }),
  },
}
