import { type CurrentUser, rootVm } from './setVm'

/** The member of the present session; after a sign-out nobody, whatever the device still remembers. */
export const signedInMember = (): CurrentUser | undefined =>
  rootVm.$store?.state.login.isLogin ? rootVm.global.currentUser : undefined
