import { exam } from './activity/exam'
import { loader } from './ask/loader'
import { common } from './common/actions'
import { home } from './home/home'
import { createSearch } from './home/searchState'
import { profile } from './profile/store'
import { download } from './sys/download'
import { login } from './sys/login'
import { sys } from './sys/store'

/**
 * What the start and the home page need; all others stand in `studyModules.ts` and `screenModules.ts`. Names
 * are global; one that two modules share runs both handlers.
 */
export const modules = {
  login,
  sys,
  download,
  ask: loader,
  exam,
  home,
  common,
  profile,
  search: { state: createSearch() },
}

declare module './types' {
  interface Registry {
    modules: typeof modules
  }
}
