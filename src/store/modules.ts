import { exam } from './activity/exam'
import { gensee } from './activity/gensee'
import { loader } from './ask/loader'
import { comment } from './comment/store'
import { common } from './common/actions'
import { home } from './home/home'
import { message } from './home/message'
import { search } from './home/search'
import { knowledge } from './knowledge/store'
import { news } from './news/store'
import { profile } from './profile/store'
import { recognition } from './recognition/store'
import { study } from './study/store'
import { download } from './sys/download'
import { login } from './sys/login'
import { sys } from './sys/store'

/**
 * What the start, the home page and what they open need; all others stand in `screenModules.ts`. Names are
 * global; one that two modules share runs both handlers.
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
  knowledge,
  comment,
  profile,
  news,
  gensee,
  recognition,
  message,
  search,
}

declare module './types' {
  interface Registry {
    modules: typeof modules
  }
}
