export const classes = { state: {} }
