import { locale } from '@/i18n'
import type { SubjectRegion } from '@/store/study/types'

/** The heading that the organisation gave a region of the page. */
export const regionTitle = ({ name = '', enName }: SubjectRegion = { code: '' }): string =>
  locale.value === 'zh' ? name : enName || name
