export const course = { state: {} }
