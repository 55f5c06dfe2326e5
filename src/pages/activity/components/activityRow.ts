import type { Time } from '@/commons/format/time'
import type { Id } from '@/store/records'

/** A questionnaire, or with `businessId` an evaluation of a training class. */
export interface ActivityRow {
  id?: Id
  name?: string
  /** 1 unpublished, 2 not started, 3 in progress, 4 over, 5 revoked. */
  status?: number
  joinNumber?: number | null
  startTime?: Time
  endTime?: Time

  businessId?: Id
  businessName?: string
  /** The activity of the class that the evaluation is about; without one it is about the class. */
  activityId?: Id | null
  required?: 0 | 1
  /** 1 not started, 2 in progress, 3 over. */
  activityStatus?: number
  classStudentActivityProgress?: { finishStatus?: number } | null
  /** Its name. */
  attributionActivitiesName?: string | null
}
