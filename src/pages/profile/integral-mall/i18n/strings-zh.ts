/**
 * An empty object: no Chinese strings are given for the mall here.
 */
export default {}
