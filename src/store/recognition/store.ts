export const recognition = { state: {} }
