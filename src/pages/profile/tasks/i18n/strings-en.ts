/*
 * English wording of the tasks. `profileTabs` follows the order of `Tab`, 0 to 4, which its type
 * doesn't check.
 */
import type zh from './strings-zh'

const en: typeof zh = {
  profileMyTaskTitle: 'My task',
  profileTabs: ['All', 'Incompleted', 'Upcoming', 'Completed', 'Expired'],
  myTaskBeginStudyTime: 'Expire date',
  myTaskExamTime: 'Date',
  myTaskActivityToTime: 'Effective date',
  myTaskGenseeToTime: 'Start time',
}

export default en
