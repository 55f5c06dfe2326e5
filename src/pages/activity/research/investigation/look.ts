/** How the questions of a sheet are shown. */
export interface Look {
  readOnly: boolean
  /** A survey of the training classes. */
  isTran: boolean
  /** With the share of members that chose each option. */
  hasBars: boolean
  isOnePage: boolean
}
