import type zh from './shared-zh'

const en: typeof zh = {
  storageFull: 'This phone’s storage is full. Your work cannot be kept here: please submit it soon',
  catalogue: 'Contents',
}
export default en
