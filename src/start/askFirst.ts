import './fetchStart'
import { startsAtHome } from '../commons/network/ahead'
import { askAhead, askForLink } from '../commons/network/askAhead'
import { settings } from '../commons/session/settings'
import { fetchLinked } from './fetchLinked'

/* Stands in the page itself, so that the first screen is asked for before any script has arrived. */
window.askAhead = askAhead
try {
  const root = () => {
    const { hostName, appVersion } = settings().global
    return `${new URL(hostName).origin}/${appVersion}`
  }
  const questions = fetchLinked()
  if (questions.length) askForLink(root(), questions)
  // Later starts have a stored page to show.
  if (startsAtHome() && !localStorage.getItem('learner_state')) void askAhead(root())
} catch {
  // Without storage, or with an address that isn't set, the client says what is wrong.
}
