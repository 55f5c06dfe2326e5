import { startPlugin } from '../plugin/plugins'

/** System and terminal as requests name them: the phone's own, else the browser's platform and vendor. */
export function deviceNames(): { system: string; terminal: string } {
  try {
    const device = startPlugin('getDeviceItem')
    if (device) return { system: device.version, terminal: device.model }
  } catch {
    // No bridge: the browser's names stand.
  }
  return { system: navigator.platform, terminal: navigator.vendor }
}
