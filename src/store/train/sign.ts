export const sign = { state: {} }
