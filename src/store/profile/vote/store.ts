export const vote = { state: {} }
