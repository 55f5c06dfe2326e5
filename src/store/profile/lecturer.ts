import { lazily } from '../lazily'

/** What a lecturer teaches and says about themselves. */
export const lecturer = {
  state: {},
  actions: lazily(() => import('./lecturerActions'), {
    getLecturerInfo: 0,
    getProfileLecturerInfo: 0,
    getProfileLecturerActivity: 0,
    getProfileLecturerHistory: 0,
    setProfileLecturerInfo: 0,
  }),
}
