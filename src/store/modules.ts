import { exam } from './activity/exam'
import { loader } from './ask/loader'
import { common } from './common/actions'
import { home } from './home/home'
import { search } from './home/search'
import { profile } from './profile/store'
import { study } from './study/store'
import { download } from './sys/download'
import { login } from './sys/login'
import { sys } from './sys/store'

/**
 * What the start and the home page need; all others stand in `screenModules.ts`. Names are global; one that
 * two modules share runs both handlers.
 */
export const modules = {
  study,
  login,
  sys,
  download,
  ask: loader,
  exam,
  home,
  common,
  profile,
  search,
}

declare module './types' {
  interface Registry {
    modules: typeof modules
  }
}
