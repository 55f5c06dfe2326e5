export const knowledge = { state: {} }
