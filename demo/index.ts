import * as account from './account'
import * as activity from './activity'
import * as assistant from './assistant'
import * as comment from './comment'
import { type CompanyName, companyNamed } from './companies'
import { type ControlState, createControl } from './kernel/disturbances'
import type { State } from './kernel/kernel'
import * as courseList from './courseList'
import * as engagement from './engagement'
import * as exam from './exam'
import * as face from './face'
import * as files from './files'
import * as home from './home'
import * as homework from './homework'
import * as knowledge from './knowledge'
import * as knowledgeMap from './knowledgeMap'
import * as live from './live'
import * as message from './message'
import * as messengers from './messengers'
import * as practice from './practice'
import * as research from './research'
import * as person from './person'
import * as profile from './profile'
import * as records from './records'
import * as train from './train'
import * as ask from './ask'
import * as match from './match'
import * as game from './game'
import * as mall from './mall'
import * as ranks from './ranks'
import * as staff from './staff'
import * as dashboard from './dashboard'
import * as search from './search'
import * as study from './study'
import * as system from './system'

/** One file a feature: its routes, and a factory for what the back end remembers of it. */
export const features = {
  // Before the lists whose addresses it shares.
  search,
  account,
  activity,
  assistant,
  comment,
  courseList,
  engagement,
  exam,
  face,
  files,
  home,
  homework,
  knowledge,
  knowledgeMap,
  live,
  message,
  messengers,
  practice,
  research,
  person,
  profile,
  records,
  train,
  ask,
  match,
  game,
  mall,
  ranks,
  staff,
  dashboard,
  study,
  system,
}

type Features = typeof features

type FeatureStates = {
  [Name in keyof Features]: ReturnType<Features[Name]['createState']>
}

declare module './kernel/kernel' {
  interface State extends FeatureStates {
    control: ControlState
    /** Key of the login tickets; none are taken without it. */
    ticketKey: string
    company: CompanyName | undefined
    /** Addresses that nobody answers: a slip of the client, or a gap in the demo. */
    unknown: string[]
    /** Requests that a correct client never sends. */
    faults: string[]
    /** The latest requests, oldest first. */
    requests: {
      method: string
      path: string
      query: Record<string, string>
      body: Record<string, string>
    }[]
  }
}

export function createState(ticketKey = '', company?: CompanyName): State {
  const remembered = Object.fromEntries(
    Object.entries(features).map(([name, one]) => [name, one.createState()]),
  ) as FeatureStates
  const { rules = {} } = companyNamed(company)
  for (const [key, value] of Object.entries(rules)) remembered.system.rules.set(key, value)
  return {
    ...remembered,
    control: createControl(),
    ticketKey,
    company,
    unknown: [],
    faults: [],
    requests: [],
  }
}
