export const download = { state: {} }
