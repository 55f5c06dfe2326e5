/** What the pieces say that several features share. */
export default {
  storageFull: '手机存储空间不足，内容暂时无法保存在本机，请尽快提交',
  catalogue: '目录',
}
