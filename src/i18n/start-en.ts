// What the home page says. It travels with the start-up script, so keep it to what the page needs.
import commonsStrings from '../commons/i18n/start-en'
import componentsStrings from '../components/i18n/start-en'
import homeStrings from '../pages/home/i18n/start-en'

export default { commonsStrings, componentsStrings, homeStrings }
