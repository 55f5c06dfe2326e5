/**
 * Holds no texts: whoever imports it gets an empty object.
 */
export default {}
