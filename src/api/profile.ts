import { settings } from '@/commons/session/settings'

/** Addresses of the personal centre, built anew at each call. */
export function profileAPI() {
  const at = (path: string) => settings().global.urlRoot + path

  return {
    center: at('human/member/center'),
    lecturer: {
      isLecturer: at('training/lecturer/is-lecture-me'),
    },
  }
}
