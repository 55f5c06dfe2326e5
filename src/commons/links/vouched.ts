import { rootVm } from '../session/setVm'

/**
 * Some routes carry the address of a page to frame, and any link may name such a route. Whoever opens it
 * for the organisation vouches for the address in the history, where no link can write.
 */
export const vouchFor = (address: string) => ({ vouchedAddress: address })

export const isVouched = (address: string): boolean =>
  rootVm.$router.options.history.state.vouchedAddress === address
