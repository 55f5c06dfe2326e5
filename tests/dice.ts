/** The same numbers each time, so that a failure can be looked at. */
export function dice(seed: number) {
  let state = seed * 7919
  return (sides: number): number => {
    state = (state * 48_271) % 2_147_483_647
    return state % sides
  }
}
