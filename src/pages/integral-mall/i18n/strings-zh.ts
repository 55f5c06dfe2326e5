/**
 * An empty table: this module gives no texts of its own.
 */
export default {}
