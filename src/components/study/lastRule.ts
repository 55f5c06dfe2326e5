import { rootVm } from '@/commons/session/setVm'
import { keep, kept } from '@/platform/storage'
import type { CourseRule } from '@/store/study/types'

const key = () => `${rootVm.global.currentUser?.id ?? ''}_course_rule`

export const keepRule = (rule: CourseRule): boolean => keep(key(), JSON.stringify(rule))

/** As this phone was told last: what lies on it plays without a network. In the store it would count as the answer. */
export const lastRule = (): CourseRule | undefined => kept(key())
