export const match = { state: {} }
