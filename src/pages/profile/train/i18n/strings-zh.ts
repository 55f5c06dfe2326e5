/**
 * No wording here; the empty object still gives the module a default export.
 */
export default {}
