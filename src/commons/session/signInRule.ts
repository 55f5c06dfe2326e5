import { changeTiTle } from '../screen/pageTitle'
import { mirrorSoon } from '../storage/mirror'
import { type AppConfigInfo, keepAppConfig } from './appConfig'
import { rootVm } from './setVm'

/** What the sign-in page of an organisation shows and offers. One that says nothing has said so. */
export async function signInRule(
  organizationId: string,
): Promise<{ companyName: string; info: AppConfigInfo }> {
  const { $store } = rootVm
  const rule = await $store
    .dispatch('getRuleConfig', { key: 'APP_CONFIG_MSG', organizationId })
    .catch((error: Error) => {
      throw error.cause
    })
  const info = JSON.parse(rule?.value || '{}') as AppConfigInfo | null
  return { companyName: rule?.companyName ?? '', info: info ?? {} }
}

let reading: Promise<void> | undefined

/** Reads the rule for the deployment's own sign-in page, until it has come once in this run. */
export function readAppConfig(): Promise<void> {
  reading ??= read().catch((failure: unknown) => {
    reading = undefined
    // The last start's texts stand.
    throw failure
  })
  return reading
}

async function read(): Promise<void> {
  const { companyId, companyName } = window
  if (!companyId) return
  const { companyName: own, info } = await signInRule(companyId)
  if (own) changeTiTle(own)
  keepAppConfig({
    companyId,
    companyName,
    ...(info.logo && { info, ...(own && { companyName: own }) }),
  })
  mirrorSoon()
}
