/**
 * An empty table, so importing it brings in no texts.
 */
export default {}
