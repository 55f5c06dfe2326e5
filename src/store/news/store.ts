export const news = { state: {} }
