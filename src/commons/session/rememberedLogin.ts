import { kept } from '@/platform/storage'

/** What a form sign-in left behind for the next start: never a password. */
export interface RememberedLogin {
  _uname: string
  _upwd: ''
  _companyname: string
  PASSWORD_TYPE: string
  displayDynamic: boolean
  userid: string
  terminal: string
  system: string
  client_id: number
}

/** How somebody signed in here last; nothing where nobody has, or it can't be read. */
export const rememberedLogin = (): RememberedLogin | undefined =>
  kept<RememberedLogin>('cache_login_key')
