/** The lottery speaks Chinese in either language. */
export { default } from './strings-zh'
