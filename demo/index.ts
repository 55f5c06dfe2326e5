import * as account from './account'
import { type ControlState, createControl } from './control'
import * as files from './files'
import * as system from './system'

/** One file a feature: its routes, and a factory for what the back end remembers of it. */
export const features = { account, files, system }

type Features = typeof features

export type State = { [Name in keyof Features]: ReturnType<Features[Name]['createState']> } & {
  control: ControlState
  /** Key of the login tickets; none are taken without it. */
  ticketKey: string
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

export const createState = (ticketKey = ''): State => ({
  ticketKey,
  account: account.createState(),
  files: files.createState(),
  system: system.createState(),
  control: createControl(),
  unknown: [],
  faults: [],
  requests: [],
})
