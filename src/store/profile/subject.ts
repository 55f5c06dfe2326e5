export const subject = { state: {} }
