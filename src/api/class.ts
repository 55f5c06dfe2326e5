import { settings } from '@/commons/settings'

const at = (path: string) => settings().global.urlRoot + path

/** Addresses of the training classes. */
export default {
  basicResearchByIds: at('exam/research-activity/front/find-by-ids'),
}
