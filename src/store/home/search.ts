export const search = { state: {} }
