import { computed, watch } from 'vue'
import { appConfig, infoOf, keepOffered } from '@/commons/session/appConfig'
import { readAppConfig, signInRule } from '@/commons/session/signInRule'
import { signedInMember } from '@/commons/session/signedInMember'
import { useAside } from '../status/useAside'

/** The ways to sign in that the member's organisation offers. A deployment may serve many of them. */
export function useSignInWays() {
  const hasOne = Boolean(window.companyId)
  const { answer } = useAside(
    async () => (hasOne ? readAppConfig() : signInRule(signedInMember()!.rootOrganization!.id)),
    { of: () => hasOne || signedInMember()?.rootOrganization?.id },
  )
  watch(answer, (rule) => rule && keepOffered(rule.info))
  return computed(() => (hasOne ? appConfig.value.info : infoOf(answer.value?.info)))
}
