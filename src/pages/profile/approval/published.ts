/*
 * Finds what approvals are about and puts its name into their rows. A `businessId` carries an id
 * and a type, by which `publishedOf` asks the course list and the class list side by side, each
 * only if it has ids to look for. Its answer keeps the order and length of what was asked, and
 * `named` relies on that to match rows by place.
 */
import { type ApprovalRow, type Published } from '@/store/profile/approvalActions'
import { listOf, sameId } from '@/store/records'
import { store } from '@/store/store'

export const COURSE = '1'
const CLASS = '2'

export const partsOf = (businessId: string | undefined): [id: string, type: string] => {
  // "12_2" gives "12" and "2", a class; undefined gives two empty strings, which `publishedOf`
  // leaves out of both requests.
  const [id = '', type = ''] = (businessId ?? '').split('_')
  return [id, type]
}

/** What is to be published. Classes stand in another list than courses, where their ids may mean something else. */
export async function publishedOf(businessIds: (string | undefined)[]): Promise<Published[][]> {
  const idsOf = (wanted: string) =>
    businessIds
      .map(partsOf)
      .filter(([id, type]) => id && type === wanted)
      .map(([id]) => id)
      .join(',')
  const [courses, classes] = [idsOf(COURSE), idsOf(CLASS)]
  const [foundCourses, foundClasses] = await Promise.all([
    courses ? store.dispatch('getApprovalCourseList', courses) : [],
    classes ? store.dispatch('getApprovalClassList', classes) : [],
  ])
  return businessIds.map((businessId) => {
    const [id, type] = partsOf(businessId)
    return listOf(type === CLASS ? foundClasses : foundCourses).filter((one) => sameId(one.id, id))
  })
}

export const nameOf = ({ name, className }: Published): string => name || className || ''

/** The rows of a page with the names of what they are about. */
export async function named(rows: ApprovalRow[]): Promise<ApprovalRow[]> {
  const found = await publishedOf(rows.map(({ businessId }) => businessId))
  return rows.map((row, place) => {
    const [published] = found[place]!
    const [, approvalType] = partsOf(row.businessId)
    // A row whose subject wasn't found keeps its own fields and still gets its type.
    if (!published) return { ...row, approvalType }
    return {
      ...row,
      approvalType,
      approvalContent: nameOf(published),
      organizationName: published.organization?.name ?? '',
    }
  })
}
