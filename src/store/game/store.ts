export const game = { state: {} }
