export const dashboard = { state: {} }
