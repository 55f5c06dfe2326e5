/** The colours of a `CBtn`, by what they say. */
export const STATE = {
  plain: 0,
  /** Under way: green. */
  running: 1,
  /** Refused, withdrawn or missed: red. */
  refused: 2,
  /** To come, or waiting for somebody: orange. */
  waiting: 3,
  /** Done or over: grey. */
  over: 4,
}
