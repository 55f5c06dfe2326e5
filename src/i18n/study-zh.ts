// What a course says. Links open courses, and those shall not wait for the texts of all features.
import engagementStrings from '../components/i18n/engagement-zh'
import sharedStrings from '../components/i18n/shared-zh'
import studyStrings from '../pages/study/i18n/strings-zh'

export default { engagementStrings, sharedStrings, studyStrings }
