import { appConfig } from '../session/appConfig'
import { getModuleCoverUrl } from './covers'

/** The organisation's own logo; nothing where it has none. */
export function organisationLogo(): string {
  const { local, info } = appConfig.value
  if (!info.logoPath) return ''
  return local ? info.logoPath : getModuleCoverUrl(info.logoPath, '', false, true)
}
