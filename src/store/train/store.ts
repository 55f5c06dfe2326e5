export const train = { state: {} }
