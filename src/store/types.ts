/** Filled by `modules.ts`, `studyModules.ts` and `screenModules.ts`, which need these types themselves. */
export interface Registry {}

/**
 * Stays `never` until the registry has all three properties, which other modules add by
 * declaration merging.
 */
type Modules = Registry extends { modules: infer M; studyModules: infer C; screenModules: infer S }
  ? M & C & S
  : never
type Nested<M> = M extends { modules: infer N } ? N[keyof N] : never
type AnyModule = Modules[keyof Modules] | Nested<Modules[keyof Modules]>
type Part<M, K extends string> = M extends Record<K, infer T> ? T : never
/**
 * Makes an intersection of a union: each member becomes a function's parameter, and one parameter
 * that suits them all has to be their intersection. `{ a: F } | { b: G }` gives `{ a: F } & { b: G
 * }`, whose `keyof` knows both names.
 */
type Together<U> = (U extends unknown ? (each: U) => void : never) extends (all: infer I) => void
  ? I
  : never

type Mutations = Together<Part<AnyModule, 'mutations'>>
type Actions = Together<Part<AnyModule, 'actions'>>
type GetterFunctions = Together<Part<AnyModule, 'getters'>>
/**
 * Leaves out the first parameter, which the store supplies: `(context, id: Id)` gives `[id: Id]`.
 */
type Payload<F> = F extends (context: never, ...payload: infer P) => unknown ? P : never
/**
 * Unwraps the promise of an action, since `Dispatch` wraps the result in one again.
 */
type Result<F> = F extends (...input: never[]) => infer R ? Awaited<R> : never
/**
 * For a module without nested ones `unknown` adds nothing to the intersection in `RootState`.
 */
type NestedState<M> = M extends { modules: infer N }
  ? { [K in keyof N]: Part<N[K], 'state'> }
  : unknown

export type MutationName = keyof Mutations
export type RootState = {
  [K in keyof Modules]: Part<Modules[K], 'state'> & NestedState<Modules[K]>
}
export type Getters = { [K in keyof GetterFunctions]: Result<GetterFunctions[K]> }

export interface Commit {
  <K extends MutationName>(name: K, ...payload: Payload<Mutations[K]>): void
}

export interface Dispatch {
  <K extends keyof Actions>(name: K, ...payload: Payload<Actions[K]>): Promise<Result<Actions[K]>>
}

/** What an action gets first. Write every action's return type out: these types are derived from it. */
export interface Context<State = unknown> {
  state: State
  rootState: RootState
  getters: Getters
  commit: Commit
  dispatch: Dispatch
}

export interface AppStore {
  readonly state: RootState
  readonly getters: Getters
  commit: Commit
  dispatch: Dispatch
  subscribe(listener: (mutation: { type: string }, state: RootState) => void): () => void
  replaceState(state: RootState): void
}
