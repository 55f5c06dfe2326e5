import { onScopeDispose } from 'vue'
import { formSite } from '@/commons/addresses/formSite'
import { switchedSite } from '@/commons/addresses/switchedSite'
import { settings } from '@/commons/session/settings'
import { store } from '@/store/store'

/** What stands in the last form's field for the company: the next one begins with it. */
let named = ''
export const namedCompany = (): string => named

/**
 * Finds the site of the company whose name is typed, where a deployment serves several. The password
 * must only ever travel to the site of the name that stands in the field. `switched` is told when
 * requests go elsewhere from now on: captchas of the former site are void then. `standing` is a name
 * that stood in the field from the start.
 */
export function useSite(switched = () => {}, standing = '') {
  let asked = standing
  named = standing
  let answer: Promise<void> | undefined
  let own: string | undefined
  // The next form may have named its company by now.
  onScopeDispose(() => formSite.value === own && (formSite.value = undefined), true)

  function siteAddress(name: string): void {
    asked = name
    named = name
    if (!window._isOpenChangeSite_ || !name) return
    answer = lookUp(name)
    answer.catch(() => {})
  }

  async function lookUp(name: string): Promise<void> {
    const { address = '' } = await store.dispatch('siteAddressAction', name)
    if (name !== asked) return
    const { hostName } = settings().global
    const former = formSite.value ?? switchedSite(hostName)
    // A company without a site of its own is at home here.
    own = /^https?:\/\/[^/?#@]+/i.exec(address)?.[0] ?? hostName
    formSite.value = own
    if (own !== former) switched()
  }

  /** Resolves when requests go to the site of the typed name; rejects when that can't be told. */
  async function siteReady(): Promise<void> {
    if (!window._isOpenChangeSite_ || !asked) return
    answer ??= lookUp(asked)
    await answer.catch(() => (answer = lookUp(asked)))
  }

  return { siteAddress, siteReady }
}
