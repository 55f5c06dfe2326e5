/**
 * Holds no texts, so spreading it adds nothing.
 */
export default {}
