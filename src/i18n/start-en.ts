// What the first screens say. It travels with the start-up script, so keep it to what they need.
import commonsStrings from '../commons/i18n/strings-en'
import componentsStrings from '../components/i18n/strings-en'
import homeStrings from '../pages/home/i18n/start-en'
import sysStrings from '../pages/sys/i18n/strings-en'

export default { commonsStrings, componentsStrings, homeStrings, sysStrings }
