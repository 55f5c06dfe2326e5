import { codes } from '../codes'

/** By what the tasks and sign-ins of a class are told apart, and what the member has reached in them. */
export const coded = codes(
  `activityStatus businessType finishStatus importType isRequired leaveStatus registerReasonRequired required
  score standardScore status type`,
)
