export const studybill = { state: {} }
