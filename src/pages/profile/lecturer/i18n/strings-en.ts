/*
 * Gives the English texts for the lecturer's page, the classes taught and the editing of the
 * description. The import is for the type alone and leaves nothing at run time.
 */
import type zh from './strings-zh'

/**
 * allStatus is looked up by the number of a status: 5 reads "In process", 7 "Completed". The 1000
 * characters in editTips are wording and limit nothing here; a changed limit has to be changed in
 * this text too.
 */
const en: typeof zh = {
  noContent: 'No description',
  noData: 'None',
  myLecturer: {
    pageTitle: 'Lecturer',
    editTitle: 'Edit description',
    finish: 'Complete',
    totalCourseTime: 'Taught in total',
    averSatisfaction: 'Average satisfaction',
    hour: 'Hour(s)',
    notLecturer: 'You are not a lecturer yet',
    class: 'Class',
    record: 'Records',
    className: 'Class',
    address: 'Place',
    time: 'Time',
    vote: 'Votes',
    orgName: 'Department',
    implementOrgName: 'Carried out by',
    satisfaction: 'Satisfaction',
    noData: 'None',
    allStatus: {
      1: 'Draft',
      2: 'Planning',
      3: 'Entering',
      4: 'Pending',
      5: 'In process',
      6: 'Incompleted',
      7: 'Completed',
      8: 'Revoked',
    },
    placeholder: { desc: 'Please enter a description' },
    toast: {
      notNull: 'Please enter content',
      editTips: 'The description can have up to 1000 characters',
      editSuccess: 'Edit successfully',
      editFailed: 'Not saved. Please try again later',
    },
  },
}

export default en
