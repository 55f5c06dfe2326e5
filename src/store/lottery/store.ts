export const lottery = { state: {} }
