import type zh from './strings-zh'

const en: typeof zh = { repAuditcancel: 'Cancel' }

export default en
