/*
 * Gives the English texts for the screens about a member's posts. Its type comes from the Chinese
 * file, so a key that is missing here fails the type check, while the import leaves nothing behind
 * at run time.
 */
import type zh from './strings-zh'

const en: typeof zh = {
  noDatas: 'No data',
  myJobs: {
    job: 'My post',
    jobProgress: 'Promotion post',
    jobName: 'My post',
    jobInstructions: 'Post description',
    competencyModel: 'Competency model',
    toggleUp: 'More',
    toggleDown: 'Less',
    learnRequire: 'Learning requirements',
    type: 'Type',
    businessType: { 1: 'Course', 2: 'Subject' },
    isRequired: 'Elective/required',
    isRequiredType: { 0: 'Elective', 1: 'Required' },
    finishStatus: { 0: 'Incompleted', 1: 'Learning', 2: 'Completed', 4: 'Completed' },
    toast: { noJobInstructions: 'None description' },
  },
}

export default en
