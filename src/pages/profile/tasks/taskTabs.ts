/** All, not finished, not begun, finished, expired. */
export type Tab = 0 | 1 | 2 | 3 | 4

/** How the back end is asked for the tasks of a tab. */
export const taskQuery = (tab: Tab) => (tab ? { status: tab } : {})
