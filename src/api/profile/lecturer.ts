import { at } from '../at'

/** Addresses of the lecturer's pages, built anew at each call. */
export const lecturerAPI = () => ({
  lecturer: {
    getInfo: at('training/lecturer/mine'),
    activity: at('training/student/lecture-activity'),
    history: at('training/student/lecture-activity/history'),
    edit: at('training/lecturer/remark-update'),
  },
})
