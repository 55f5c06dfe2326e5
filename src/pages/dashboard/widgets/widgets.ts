/*
 * Decides which component draws a dashboard widget and with which properties. A table leads from
 * the widget's name to a `Look`, which kinds that are drawn alike share. `drawnBy` takes the
 * figures from the widget itself or from those of its kind, as the look says, and puts them under
 * the property that the component expects.
 */
import { type Component, defineAsyncComponent } from 'vue'
import type { DashWidget } from '@/store/dashboard/state'
import CourseLearning from './CourseLearning.vue'
import DashActivity from './DashActivity.vue'
import DashAxisChart from './DashAxisChart.vue'
import DashChartColumn from './DashChartColumn.vue'
import DashChartLine from './DashChartLine.vue'
import DashChartMatrix from './DashChartMatrix.vue'
import DashChartPie from './DashChartPie.vue'
import DashCollection from './DashCollection.vue'
import DashNumber from './DashNumber.vue'
import DashRank from './DashRank.vue'
import DashText from './DashText.vue'
import LoginTime from './LoginTime.vue'
import PlatformLoginRates from './PlatformLoginRates.vue'

/**
 * What `drawnBy` needs to know of a kind. Without `takes` the figures go into `paramDatas`;
 * without `before` the widget isn't drawn until they are there.
 */
interface Look {
  component: Component
  /** The widget keeps its figures itself: another one of its kind may show others. */
  ownsData?: boolean
  /** It stands there before its figures come, with these in their place. */
  before?: { figures: unknown }
  /** The property that takes the figures. */
  takes?: string
  /**
   * Fixed properties. They are spread first, so the widget and its figures win over an attribute
   * of the same name.
   */
  attributes?: Record<string, unknown>
}

/** The map of the country comes with it. */
const LoginCase = defineAsyncComponent(() => import('./LoginCase.vue'))

const number: Look = { component: DashNumber }
const activity: Look = { component: DashActivity }
const ranking: Look = { component: DashRank, ownsData: true }
const axes: Look = { component: DashAxisChart, ownsData: true, takes: 'chartData' }
/**
 * Makes a look of its own for each kind, since units and colours differ. It sets no `takes`, so
 * these charts get their figures as `paramDatas`.
 */
const chart = (component: Component, attributes = {}): Look => ({
  component,
  ownsData: true,
  attributes,
})

/** How each kind of widget is drawn. */
const looks: Record<string, Look> = {
  HotTopics: { component: DashText },
  LearningCount: number,
  CourseGross: number,
  MonthlyLearning: chart(DashChartLine, {
    metering: '月',
    lineColor: '#BCED7A',
    areaColorStart: 'rgba(110, 255, 0, 0)',
    areaColorEnd: 'rgba(189, 236, 123, 0.2)',
  }),
  TimeFrameRate: chart(DashChartColumn, {
    isPercentage: true,
    metering: '分钟',
    lineColor: '#0CD0E3',
  }),
  CoursewareForms: chart(DashChartColumn, { lineColor: '#9BF396' }),
  CourseSatisfaction: chart(DashChartPie, { satisfiedTrue: true, satisfiedText: true }),
  CourseTime: chart(DashChartPie),
  CourseComplete: chart(DashChartLine, {
    isPercentage: true,
    metering: '日',
    lineColor: '#0CD0E3',
    areaColorStart: 'rgba(0, 234, 255, 0)',
    areaColorEnd: 'rgba(33, 248, 255, 0.2)',
  }),
  Share: { component: DashCollection },
  CourseQuality: {
    component: DashChartMatrix,
    attributes: { isPercentage: true, lineColor: '#9BF396' },
  },
  OrgResourceRank: ranking,
  FansCourse: ranking,
  FansActivity: ranking,
  Course: { ...activity, before: { figures: [] } },
  Class: activity,
  Gensee: activity,
  Exam: activity,
  CourseJoin: axes,
  MonthlyClass: axes,
  MonthlyExam: axes,
  Genseeing: axes,
  CourseLearning: { component: CourseLearning },
  OrgLoginRank: ranking,
  PersonLoginRank: ranking,
  MonthlySumLogin: axes,
  LoginFrequency: axes,
  LoginWay: axes,
  LoginCase: { component: LoginCase, before: { figures: null }, takes: 'loginCase' },
  LoginTime: { component: LoginTime, ownsData: true, takes: 'loginTime' },
  PlatformLoginRates: {
    component: PlatformLoginRates,
    before: { figures: null },
    takes: 'loginRate',
  },
  LoginNumber: chart(DashChartPie),
  LoginTerminals: chart(DashChartPie, { satisfiedTrue: true }),
}

/** What draws a widget now, and what it gets; nothing as long as its place stays empty. */
export function drawnBy(widget: DashWidget, figuresOfKind: unknown) {
  // A widget whose name has no entry in the table is left out without an error.
  const look = looks[widget.name]
  if (!look) return undefined
  // Where the widget owns its data, the figures of the kind are only a gate: as long as they are
  // falsy, `widget.data` isn't used even if it is there. An empty list is truthy and counts as
  // come, null doesn't. With no figures, `Course` is drawn with an empty list and `hasFigures`
  // false, while `Class` yields undefined.
  const came = look.ownsData ? figuresOfKind && widget.data : figuresOfKind
  if (!came && !look.before) return undefined
  return {
    component: look.component,
    hasFigures: Boolean(came),
    properties: {
      ...look.attributes,
      templateDatas: widget,
      [look.takes ?? 'paramDatas']: came || look.before?.figures,
    },
  }
}
