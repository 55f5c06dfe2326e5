export const subordinate = { state: {} }
