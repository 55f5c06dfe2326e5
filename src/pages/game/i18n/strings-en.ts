export { default } from './strings-zh'
