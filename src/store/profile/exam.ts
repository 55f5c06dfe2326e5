/**
 * Holds an empty state, with no mutations or actions beside it.
 */
export const exam = { state: {} }
