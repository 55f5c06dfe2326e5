/** Puts a course's sections into their order, in place. */
export const downloadCourseBubbleSort = <T extends { index: number }>(sections: T[]): T[] =>
  // oxlint-disable-next-line unicorn/no-array-sort
  sections.sort((one, other) => one.index - other.index)
