/*
 * Chinese texts for the face ID screens, and the source of the type that the English table is
 * checked against. A key renamed or added here has to be changed there too.
 */
import unread from './unread-zh'

/**
 * `emptyCompany` and `emptyCompanyTitle` are worded differently here though alike in English, so
 * the two keys can't be merged without changing a text.
 */
export default {
  ...unread,
  headTitle: '在进行人脸ID登录前，请先输入学习平台名称进行校验',
  CompanyDialog: {
    title: '温馨提示',
    messageOne: '很抱歉，',
    messageTwo: '您输入次数已达到3次，',
    messageThree: '请使用其他方式登录!',
    nofindCompany: '未找到对应企业，请确定是否输入正确！',
    inputNUmberTitle: '最多可输入3次！',
    confirmText: '确定',
  },
  deleteRecognitionFace: '是否确定删除人脸ID',
  emptyCompany: '请输入学习平台名称',
  emptyCompanyTitle: '请输入企业名称',
  faceCollected: '人脸ID已采集',
  startFace: '开始采集人脸ID',
  faceidDescribe:
    '采集成功后可以使用人脸ID验证快速完成登录。如需修改，可以在采集完成后进行重置或删除。',
  resetFaceItem: '重设人脸ID',
  deleteFaceItem: '删除人脸ID',
  notExistface: '人脸ID已不存在',
  networkAnomaly: '网络异常，请稍后重试',
  validateDialog: {
    title: '安全验证',
    message: '为了您的账号安全，请先输入登录密码',
    pleaseValida: '请输入密码',
    inputError: '登录密码输入错误',
  },
  addFaceSuccess: '采集成功',
  updateFaceSuccess: '修改成功',
  deleteFaceSuccess: '删除成功',
  collectionLogin: '点击人脸识别',
  checkoutLogin: '切换登录方式',
  noFaceTwo: '未找到人脸ID，请选择其他登录方式',
  noFace: '未找到人脸ID，请稍后重试',
}
