/*
 * Pairs lecturers with the line expected for them: equal names collapse into one, an empty short
 * name yields to the full one, and missing parts leave no stray slash.
 */
import { expect, test } from 'vitest'
import { lecturerOrganization } from './lecturerOrganization'

test.each([
  [{ rootOrgShortName: '青澜', organizationName: '青澜' }, '青澜'],
  [
    { rootOrgShortName: '青澜', rootOrgName: '青澜集团', organizationName: '财务部' },
    '青澜/财务部',
  ],
  [
    { rootOrgShortName: '', rootOrgName: '青澜集团', organizationName: '财务部' },
    '青澜集团/财务部',
  ],
  [{ organizationName: '财务部' }, '财务部'],
  [{ rootOrgName: '青澜集团' }, '青澜集团'],
  [{}, ''],
])('a lecturer of %o', (lecturer, line) => expect(lecturerOrganization(lecturer)).toBe(line))
