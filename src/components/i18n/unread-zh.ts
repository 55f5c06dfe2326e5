/** Texts of the platform's table that no screen reads. Whoever needs one takes it back to `strings`. */
export default {
  componentsTips1: '评论成功！！',
  componentsTips2: '您好，您发表的内容被系统检测到包含敏感词，请重新编辑，谢谢合作!',
  componentsSort: '排序',
  componentsNewest: '最新',
  componentsHottest: '最热',
  componentsDefaultAddress: '提供默认地址',
  componentsOriginalPainting: '原图',
  componentsTypeAndSort: '分类/排序',
  componentsDiscussLimit1: '请输入讨论的内容!',
  componentsDiscussLimit2: '讨论的内容不能超过3000个字符!',
  componentsScoreTips3: '请选择评分!',
  componentsCheckWifi: '请检查设备网络',
  componentsCourseMenu: { courseMenu: '课程目录' },
}
