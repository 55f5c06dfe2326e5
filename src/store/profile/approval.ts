export const approval = { state: {} }
