import { activityHome } from './activity/home'
import { activityMain } from './activity/activityMain'
import { activityMoreList } from './activity/activityMoreList'
import { classes } from './activity/classes'
import { exam } from './activity/exam'
import { gensee } from './activity/gensee'
import { practice } from './activity/practice'
import { research } from './activity/research'
import { ask } from './ask/store'
import { comment } from './comment/store'
import { common } from './common/actions'
import { dashboard } from './dashboard/store'
import { game } from './game/store'
import { home } from './home/home'
import { message } from './home/message'
import { search } from './home/search'
import { integralMall } from './integralMall/store'
import { knowledge } from './knowledge/store'
import { knowledgeMap } from './knowledgeMap/store'
import { lottery } from './lottery/store'
import { match } from './match/store'
import { news } from './news/store'
import { profile } from './profile/store'
import { vote } from './profile/vote/store'
import { rank } from './rank/store'
import { recognition } from './recognition/store'
import { study } from './study/store'
import { subordinate } from './subordinate/store'
import { download } from './sys/download'
import { login } from './sys/login'
import { sys } from './sys/store'
import { class_store } from './train/class'
import { sign } from './train/sign'
import { train } from './train/store'

/** Every module of the store. Names are global; one that two modules share runs both handlers. */
export const modules = {
  study,
  login,
  sys,
  download,
  ask,
  exam,
  activityMain,
  activityMoreList,
  activityHome,
  research,
  classes,
  home,
  common,
  knowledge,
  comment,
  profile,
  rank,
  train,
  sign,
  news,
  class_store,
  integralMall,
  gensee,
  subordinate,
  match,
  game,
  recognition,
  lottery,
  dashboard,
  message,
  search,
  vote,
  knowledgeMap,
  practice,
}

declare module './types' {
  interface Registry {
    modules: typeof modules
  }
}
