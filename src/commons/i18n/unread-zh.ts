/** Texts of the platform's table that no screen reads. Whoever needs one takes it back to `strings`. */
export default {
  updateDes: '发现新版本',
  settingsdownloadTip: '温馨提示',
  settingsdownloadBtnOk: '确认',
  settingsdownloadMsg: '当前为3G/4G网络，是否确认下载？',
  qrCodescanSuc: '抱歉，该二维码无法识别',
  wechatTip: '您好，<br>微信中无法学习该内容，<br>请下载APP进行学习',
  noContent: '暂无',
}
