import type { RouteLocationNormalizedLoaded } from 'vue-router'

/**
 * Names the screen that a route shows: another object gets a fresh one, while another tab of a frame or
 * another query stays on the screen that is there.
 */
export function screenKey({ matched, params }: RouteLocationNormalizedLoaded): string {
  const { path = '' } = matched[0] ?? {}
  return path.replace(/:(\w+)(\([^)]*\))?[?*+]?/g, (_, name: string) => String(params[name] ?? ''))
}
