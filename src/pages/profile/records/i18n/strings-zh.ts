/**
 * Exports an empty set of texts, so nothing is added.
 */
export default {}
