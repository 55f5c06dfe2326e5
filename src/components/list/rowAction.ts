/** What can be done with a row. */
export interface RowAction {
  name: string
  label: string
  /** It takes something away. */
  isDanger?: boolean
}
