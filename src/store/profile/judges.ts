export const judges = { state: {} }
