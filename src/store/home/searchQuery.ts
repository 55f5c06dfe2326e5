let query = 0

/** From now on, what was asked for an earlier query neither adds to the results nor counts. */
export function beginQuery(): void {
  query += 1
}

/** Tells whether the query is still the one that is being asked now. */
export function queryTest(): () => boolean {
  const own = query
  return () => own === query
}
