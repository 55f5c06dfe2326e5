import { askAhead, startsAtHome } from '../commons/network/ahead'
import { settings } from '../commons/session/settings'

import { fetchLinked } from './fetchLinked'

/* Stands in the page itself, so that the first home page is asked for before any script has arrived. */
try {
  fetchLinked()
  // Later starts have a stored page to show.
  if (startsAtHome() && !localStorage.getItem('learner_state')) {
    const { hostName, appVersion } = settings().global
    void askAhead(`${new URL(hostName).origin}/${appVersion}`)
  }
} catch {
  // Without storage, or with an address that isn't set, the client says what is wrong.
}
