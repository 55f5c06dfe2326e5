export default { repAuditcancel: '取消' }
