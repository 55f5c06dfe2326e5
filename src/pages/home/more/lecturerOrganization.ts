import type { HomeLecturerItem } from '@/store/home/types'

/** Where a lecturer works: company and department, or one of them where they bear the same name. */
export function lecturerOrganization(lecturer: HomeLecturerItem['lecturer']): string {
  const { organizationName, rootOrgShortName, rootOrgName } = lecturer
  const names = [rootOrgShortName || rootOrgName, organizationName].filter(Boolean)
  return [...new Set(names)].join('/')
}
