/**
 * An empty table: it contributes no text of its own.
 */
export default {}
