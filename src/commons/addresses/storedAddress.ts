import { webAddress } from './addresses'
import { getLocalBackendUrl, joinPath } from './globalMethods'

/** Of a file that a record names by its path, or by a whole address. */
export const storedAddress = (path: string): string =>
  webAddress(path) ? path : joinPath(getLocalBackendUrl(), path)
