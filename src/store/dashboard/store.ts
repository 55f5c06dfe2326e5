/*
 * Puts the dashboard module together from its state, mutations and actions. The actions are given
 * to `lazily` in two groups, one for the open board and one for the reports, each with a function
 * that imports its code. The code of a group is thus kept out of this module's own imports.
 */
import { lazily } from '../lazily'
import { mutations } from './mutations'
import { createDashboard } from './state'

/** In one go: figures that are asked for late could come to the next dashboard. */
async function boardActions() {
  // Both modules are requested at the same time and merged into one record; if they shared a name,
  // the one from `loaders` would win.
  const [layout, loaders] = await Promise.all([import('./layoutActions'), import('./loaders')])
  return { ...layout, ...loaders }
}

/**
 * The names listed below have to match exports of the imported modules, so an action that is added
 * or renamed there must be changed here too.
 */
export const dashboard = {
  state: createDashboard(),
  mutations,
  actions: {
    ...lazily(boardActions, {
      dashList: 0,
      dashTemplate: 0,
      dashReport: 0,
      dashLostFigures: 0,
      dashHotFn: 0,
      dashTextLearnFn: 0,
      dashTextCoursseFn: 0,
      dashLineLearnFn: 0,
      dashLineCourseFn: 0,
      dashColumnLearnFn: 0,
      dashColumnCourseFn: 0,
      shareDownloadFn: 0,
      shareCollectionFn: 0,
      shareShareFn: 0,
      dashMatrixFn: 0,
      dashCourseSatisfactionFn: 0,
      dashCourseTimeFn: 0,
      dashRank: 0,
      courseStudyData: 0,
      course: 0,
      train: 0,
      gensee: 0,
      exam: 0,
      courseJoinCase: 0,
      trainCase: 0,
      genseeCase: 0,
      examCase: 0,
      loginTerminal: 0,
      loginWay: 0,
      loginCase: 0,
      loginTime: 0,
      loginRate: 0,
      loginTrend: 0,
      loginNumber: 0,
      loginFrequency: 0,
    }),
    ...lazily(() => import('./reportActions'), {
      dashboardCity: 0,
      dashboardVisitHour: 0,
      dashboardVisitDay: 0,
      dashboardorgStudy: 0,
      dashboardcourseStudy: 0,
      dashboardStudyUpdate: 0,
      dashboardVisitModule: 0,
      dashboardterminal: 0,
      dashboarduserstatOnline: 0,
      emptydashboardCount: 0,
    }),
  },
}
