/** The state of those who are in a class; others have enrolled only, or were refused. */
export const PASSED = 2

/** Closed and revoked classes change no more. The status may come out of an address. */
export const isReadOnly = (status: unknown): boolean => [7, 8].includes(Number(status))

/** Rows that a screen was opened with; they outlive a reload. */
export const handedOver = <T>(): T | undefined =>
  (window.history.state as { row?: T } | null)?.row ?? undefined

export const handOver = (row: object) => ({ row: JSON.parse(JSON.stringify(row)) as never })
