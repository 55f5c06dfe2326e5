import { startPlugin } from '@/commons/plugin/plugins'
import { logged } from '../logged'
import { guardScreen } from './screenGuard'
import type { HomeContext } from './types'

/** Applies the organisation's rules, each as it comes. One that doesn't come changes nothing. */
export async function getSettingConfig(
  context: HomeContext,
  { id: organizationId }: { id: string },
): Promise<void> {
  const { commit, dispatch } = context
  logged('screen rule', getScreenRule(context, { id: organizationId })).catch(() => {})
  const rules: [key: string, apply: (value: string) => void][] = [
    ['REWARD_RULE_CONFIG', (value) => commit('SET_REWARD', (value && JSON.parse(value)) || {})],
    ['SHARE_CONFIG', (value) => commit('SHARE_CONFIG', value && JSON.parse(value))],
    ['APP_HEADER_CONFIG', colourStatusBar],
  ]
  for (const [key, apply] of rules) {
    const applied = dispatch('getRuleConfig', { key, organizationId }).then(({ value }) =>
      apply(value),
    )
    logged(key, applied).catch(() => {})
  }
}

const asking = new Map<string, Promise<void>>()

/** The one of these rules that some screens wait for: videos begin with its answer, whoever has asked first. */
export function getScreenRule(
  { dispatch }: HomeContext,
  { id: organizationId }: { id: string },
): Promise<void> {
  const asked = asking.get(organizationId)
  if (asked) return asked
  const rule = { key: 'PREVENT_SCREENSHOT_CONFIG', organizationId }
  const answer = dispatch('getRuleConfig', rule)
    .then(({ value }) => guardScreen(value))
    .finally(() => asking.delete(organizationId))
  asking.set(organizationId, answer)
  return answer
}

function colourStatusBar(value: string): void {
  const params: [darkText: boolean] = [value === '0']
  startPlugin('statusbarColor', { androidParams: params, iosParams: params })
}
