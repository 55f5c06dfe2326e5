export default {
  noticeFailed: '获取新闻详情失败',
  failed: '操作失败，请重试',
  mentionedYou: '提到了您',
  note: '笔记',
  /** Chinese names the object behind its title. */
  object: '',
  deeds: { discuss: '', reply: '', praise: '', mention: '' },
  homework: {
    changed: '作业已有修改，请返回重新阅读后再批阅',
    sentBack: '退回',
    file: '附件{0}',
    remove: '移除',
    addFile: '添加附件',
  },
}
