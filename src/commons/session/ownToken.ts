import { storedToken } from './session'
import { rootVm } from './setVm'

/**
 * The token of this page's session. The stored one may be another member's, who signed in in another tab.
 * A sign-out ends the stored one, whoever's it is.
 */
export const ownToken = (): string => rootVm.$store?.state.login.authorization || storedToken()
