// What any other first screen says, the sign-in above all.
import commonsStrings from '../commons/i18n/strings-zh'
import componentsStrings from '../components/i18n/strings-zh'
import sysStrings from '../pages/sys/i18n/strings-zh'

export default { commonsStrings, componentsStrings, sysStrings }
