/**
 * The base table that strings-en spreads before it replaces the tabs' texts.
 */
export default {}
