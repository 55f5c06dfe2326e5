/**
 * Chinese wording for the subordinates' screens; its keys are the pattern for the English.
 */
export default {
  mySubordinate: {
    pageTitle: '我的下属',
    detailPageTitle: '下属主页',
    searchInputText: '请输入姓名或部门名称',
  },
}
