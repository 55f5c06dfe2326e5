/**
 * Exports an empty table, so importing it adds no texts.
 */
export default {}
