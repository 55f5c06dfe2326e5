/**
 * An empty table: no text comes from here.
 */
export default {}
