import { storedToken } from './session'
import { rootVm } from './setVm'

/** The token of this page's session. The stored one may be another member's, who signed in in another tab. */
export const ownToken = (): string => rootVm.$store?.state.login.authorization || storedToken()
