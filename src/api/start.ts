import { settings } from '@/commons/session/settings'
import { at } from './at'

/* Those of `login.ts` and `sys.ts` that each start needs: only they travel with it. */

const { backendUrl, oauthUrl } = settings().global

export const startAPI = {
  downloadUrl: `${backendUrl}/${at('human/file/download?id=')}`,
  websiteHost: `${backendUrl}/${at('system/rule-config/getkey?key=')}`,
  loginRecord: `${oauthUrl}/${at('login-record')}`,
}

export const ruleAPI = () => ({
  ruleConfig: at('system/rule-config/getkey'),
  getRule: at('system/rule-config/key'),
})
