/**
 * An empty object; menu.ts derives the type of its labels from it.
 */
export default {}
