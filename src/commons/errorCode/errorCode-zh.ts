/**
 * Holds the texts by error code, the code being a string key.
 */
const messages: Record<string, string> = {}

export default messages
