export const comment = { state: {} }
