/**
 * Chinese texts whose keys also set the type of strings-en.
 */
export default {
  homeTypeIndexText: '首页',
  homeTypeProfileText: '我的',
  homeSignOut: '退出当前账号',
  SCourse: '课程',
  SExam: '考试',
  noNet: '暂无网络',
  updataLoginInfoTip: '登录时效已更新,请重试',
}
