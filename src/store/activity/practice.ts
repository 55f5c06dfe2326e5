export const practice = { state: {} }
