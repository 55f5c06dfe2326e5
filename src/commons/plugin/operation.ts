import { type Answered, attempt, requiredObject, whenDeviceReady } from '@/platform/shell'
import { exec } from './androidPluginUtils'

/** What one side of an operation gets: the platform's parameters and the ways back to the caller. */
export interface Call<Params = unknown, Answer = unknown> {
  params: Params | undefined
  /** The caller gave both platforms the same value. */
  agreed: boolean
  resolve(answer?: Answer): void
  reject(reason?: unknown): void
}

type Side<Params, Answer, Result = void> = (call: Call<Params, Answer>) => Result

export interface Operation<Android, Ios, AndroidAnswer, IosAnswer, Result> {
  android: Side<Android, AndroidAnswer, Result> | undefined
  ios: Side<Ios, IosAnswer, Result> | undefined
}

/** A side that does nothing and never answers. */
export const nothing = undefined

/** An operation from its two sides; the types say what callers pass and what they are answered. */
export const operation = <
  Android = [],
  Ios = Android,
  AndroidAnswer = void,
  IosAnswer = AndroidAnswer,
>(
  android: Side<Android, AndroidAnswer> | undefined,
  ios: Side<Ios, IosAnswer> | undefined,
): Operation<Android, Ios, AndroidAnswer, IosAnswer, void> => ({ android, ios })

/** An operation that is the same on both platforms. */
export const onBoth = <Params = [], Answer = void, Result = void>(
  side: Side<Params, Answer, Result>,
): Operation<Params, Params, Answer, Answer, Result> => ({ android: side, ios: side })

export type Reports =
  /** Success and failure, both without a value. */
  | 'plain'
  /** The answer; a failure without its reason. */
  | 'answer'
  /** The answer, and the reason of a failure. */
  | 'all'
  /** The answer; failures stay unheard. */
  | 'success'
  | 'silent'

const quiet = () => {}

function callbacks({ resolve, reject }: Call, reports: Reports): [Answered, Answered] {
  if (reports === 'silent') return [quiet, quiet]
  const success = reports === 'plain' ? () => resolve() : resolve
  if (reports === 'success') return [success, quiet]
  return [success, reports === 'all' ? reject : () => reject()]
}

type Arguments = (params: unknown) => unknown[]

export const asGiven: Arguments = (params) => (Array.isArray(params) ? params : [])
export const noArguments: Arguments = () => []
export const single: Arguments = (params) => [params]

/** Android: hands the parameters on to a native service. */
export const service =
  (name: string, action: string, reports: Reports = 'plain', args = asGiven) =>
  (call: Call): void =>
    exec(name, action, args(call.params), ...callbacks(call, reports))

export const util = (action: string, reports?: Reports, args?: Arguments) =>
  service('AndUtilPlugin', action, reports, args)

/** iOS: hands the parameters on to a command of the shell. */
export const command =
  (name: string, reports: Reports = 'plain', args = asGiven) =>
  (call: Call): void =>
    requiredObject('Utils').execNative(name, args(call.params), ...callbacks(call, reports))

export const whenReady =
  <C>(side: (call: C) => void) =>
  (call: C): void =>
    whenDeviceReady(() => side(call))

/** Turns the exception of a missing native side into a line of the log. */
export const guarded =
  <C>(side: (call: C) => void, log: (error: unknown) => void) =>
  (call: C): void =>
    attempt(() => side(call), log)
