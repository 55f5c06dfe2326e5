/** Every module's initial state as JSON text, written once by the store. */
export const saveStore = { datas: '' }
