/** Makes mutations that only replace their field: `const set = sets<State>()`, then `set('courseList')`. */
export const sets =
  <State>() =>
  <Name extends keyof State>(field: Name) =>
  (state: State, value: State[Name]): void => {
    state[field] = value
  }
