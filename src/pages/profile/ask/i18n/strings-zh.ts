/**
 * Chinese words for posting and tagging, which set the keys.
 */
export default {
  repAuditcancel: '取消',
  profileReleaseSuccess: '发布成功',
  profileReleaseError: '发布失败',
  myAsk: { ShareSuccess: '发布成功!请等待审核' },
  tagAdded: '添加成功',
}
