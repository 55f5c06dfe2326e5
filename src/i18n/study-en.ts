// What a course says. Links open courses, and those shall not wait for the texts of all features.
import engagementStrings from '../components/i18n/engagement-en'
import sharedStrings from '../components/i18n/shared-en'
import studyStrings from '../pages/study/i18n/strings-en'

export default { engagementStrings, sharedStrings, studyStrings }
