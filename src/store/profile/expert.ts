export const expert = { state: {} }
