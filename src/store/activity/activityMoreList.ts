import { lazily } from '../lazily'

export const activityMoreList = {
  state: {},
  actions: lazily(() => import('./activityLists'), {
    getExamDataListAction: 0,
    submitSiginDataAction: 0,
    userDetailAction: 0,
  }),
}
