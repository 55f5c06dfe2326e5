import { at } from './at'

/** What the start asks of the personal centre. The tables of its features stand in `profile/`. */
export const profileAPI = () => ({
  center: at('human/member/center'),
  lecturer: {
    isLecturer: at('training/lecturer/is-lecture-me'),
  },
})
