export const message = { state: {} }
