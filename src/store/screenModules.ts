/*
 * Gathers the store modules of the screens into one object and joins it to the store as a side
 * effect of being imported; nothing is exported. The study modules are imported first, so their
 * code has run before this object is built. Actions and mutations of these modules can be used
 * only once the import has finished. Some names occur twice, such as `knowledge` and `train`: one
 * stands at the top, the other within `profile`, which also has records and unread getters of its
 * own.
 */
import './studyModules'
import { activityMain } from './activity/activityMain'
import { activityMoreList } from './activity/activityMoreList'
import { classes } from './activity/classes'
import { gensee } from './activity/gensee'
import { activityHome } from './activity/home'
import { practice } from './activity/practice'
import { research } from './activity/research'
import { ask } from './ask/store'
import { dashboard } from './dashboard/store'
import { game } from './game/store'
import { message } from './home/message'
import { search } from './home/search'
import { integralMall } from './integralMall/store'
import { knowledge } from './knowledge/store'
import { knowledgeMap } from './knowledgeMap/store'
import { lottery } from './lottery/store'
import { match } from './match/store'
import { news } from './news/store'
import { approval } from './profile/approval'
import { course } from './profile/course'
import { exam } from './profile/exam'
import { expert } from './profile/expert'
import { jobs } from './profile/jobs'
import { judges } from './profile/judges'
import { knowledge as ownKnowledge } from './profile/knowledge'
import { lecturer } from './profile/lecturer'
import { createRecords, recordMutations } from './profile/recordState'
import { studybill } from './profile/studybill'
import { subject } from './profile/subject'
import { train as profileTrain } from './profile/train'
import { unreadGetters } from './profile/unreadState'
import { vote } from './profile/vote/store'
import { rank } from './rank/store'
import { recognition } from './recognition/store'
import { joinStore } from './store'
import { subordinate } from './subordinate/store'
import { class_store } from './train/class'
import { sign } from './train/sign'
import { train } from './train/store'

/**
 * Modules that neither the start nor the home page needs. They come with the screens' routes, before any
 * of their screens can open.
 */
const screenModules = {
  activityHome,
  activityMain,
  activityMoreList,
  classes,
  gensee,
  practice,
  research,
  ask,
  knowledge,
  message,
  news,
  recognition,
  rank,
  search,
  train,
  sign,
  class_store,
  integralMall,
  subordinate,
  match,
  game,
  lottery,
  dashboard,
  vote,
  knowledgeMap,
  profile: {
    state: createRecords(),
    getters: unreadGetters,
    mutations: recordMutations,
    modules: {
      approval,
      course,
      exam,
      expert,
      jobs,
      judges,
      knowledge: ownKnowledge,
      lecturer,
      studybill,
      subject,
      train: profileTrain,
    },
  },
}

/**
 * Merges the type of the object above into the registry of types and leaves nothing at run time.
 * As it is taken with `typeof`, a module added to the object is known here without a further
 * change.
 */
declare module './types' {
  interface Registry {
    screenModules: typeof screenModules
  }
}

joinStore(screenModules)
