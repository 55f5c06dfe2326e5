// What any other first screen says, the sign-in above all.
import commonsStrings from '../commons/i18n/strings-en'
import componentsStrings from '../components/i18n/strings-en'
import sysStrings from '../pages/sys/i18n/strings-en'

export default { commonsStrings, componentsStrings, sysStrings }
