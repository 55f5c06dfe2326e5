import { lazily } from '../lazily'

export const activityMain = {
  state: {},
  actions: lazily(() => import('./roomActions'), {
    joinGensee: 0,
    getRoomUserList: 0,
    quitLive: 0,
  }),
}
