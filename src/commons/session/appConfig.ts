import { computed, shallowRef } from 'vue'
import { keep, kept } from '@/platform/storage'

/** The organisation's rule `APP_CONFIG_MSG`: what its sign-in page shows and offers. */
export interface AppConfigInfo extends LoginSwitches {
  logo?: string
  logoPath?: string
  msgOne?: string
  msgTwo?: string
  msgThree?: string
}

/** Ways of the sign-in page that an organisation turns on or off. */
interface LoginSwitches {
  user_register_switch?: boolean
  dynamic_pwd_switch?: boolean
  /** Account or phone number. */
  loginTypeSwitch?: boolean
  /** How the other ways are laid out: 0, 1 or another number. Without it, so that all can be chosen. */
  thirdPartyLoginSwitch?: number | string | null
  isShowFaceBtn?: boolean
  isShowWeChatLoginBtn?: boolean
  isEnglish?: boolean
}

const SWITCHES = {
  user_register_switch: false,
  dynamic_pwd_switch: true,
  loginTypeSwitch: true,
  isShowFaceBtn: false,
  isShowWeChatLoginBtn: false,
  isEnglish: true,
}

interface AppConfig {
  companyId?: string
  companyName?: string | undefined
  /** The logo ships with the client instead of lying among the organisation's files. */
  local?: boolean
  info?: AppConfigInfo
}

const KEY = 'APP_CONFIG_INFO'
const record = shallowRef(kept<AppConfig>(KEY))

/** An organisation's rule may say no in three ways. */
const isOff = (value: unknown) => !value || value === '0' || value === 'false'

/** A rule without a logo changes nothing. */
export function infoOf(own?: AppConfigInfo) {
  const info = { ...SWITCHES, ...(own?.logo && own) }
  for (const name of Object.keys(SWITCHES) as (keyof typeof SWITCHES)[])
    info[name] = !isOff(info[name])
  return info
}

/** Never empty-handed: until the rule has arrived, the deployment's own names stand. */
export const appConfig = computed(() => ({
  companyId: window.companyId,
  companyName: window.companyName,
  local: false,
  ...record.value,
  info: infoOf(record.value?.info),
}))

const OFFERED = 'sign_in_ways'

/** What the last member's organisation offers: all that a sign-in page for many can know. */
export const lastOffered = () => infoOf(kept<AppConfigInfo>(OFFERED))
export const keepOffered = (info: AppConfigInfo) => keep(OFFERED, JSON.stringify(info))

export function keepAppConfig(config: AppConfig | null): void {
  record.value = config ?? undefined
  keep(KEY, JSON.stringify(config))
}
