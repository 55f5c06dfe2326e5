import { computed } from 'vue'
import { formSite } from '@/commons/addresses/formSite'
import { rootVm } from '@/commons/session/setVm'
import { parsedJson } from '@/platform/json'
import { useAside } from '../status/useAside'
import { passwordFraction } from './passwords'

const gears = ['gearOne', 'gearTwo', 'gearThree']

/** The strength meter beside a new password, where the organisation's password rule asks for one. */
export function usePasswordStrength(password: () => string) {
  /** The meter is shown while this isn't 0. */
  const { answer: check } = useAside(askCheck)
  const startType = computed(() => check.value ?? 0)

  const passwordGear = computed(() => (password() ? passwordFraction(password()) : ''))

  /** The style that lights a gear; none for a gear that stays dark. */
  const passwordGearFun = (index: number) =>
    Number(passwordGear.value) > index ? (gears[index] ?? '') : ''

  return { startType, passwordGear, passwordGearFun }
}

async function askCheck(): Promise<number> {
  const { value } = await askRule()
  return Number(parsedJson<{ PSW_CHECK?: unknown }>(value)?.PSW_CHECK) || 0
}

function askRule(): Promise<{ value: string }> {
  const { $store, $router } = rootVm
  const key = 'PSW_FORCE_UPDATE'
  // Whoever recovers a password isn't signed in, so the organisation must be named.
  if ($router.currentRoute.value.name !== 'getpass') return $store.dispatch('getRule', { key })
  const organizationId = window.companyId || '1'
  return $store.dispatch('getRuleConfig', { key, organizationId, site: formSite.value })
}
