export const rank = { state: {} }
