/**
 * Holds no texts; the English table is this same object.
 */
export default {}
