export const lecturer = { state: {} }
