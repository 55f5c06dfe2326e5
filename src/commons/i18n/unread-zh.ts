/** Texts of the platform's table that no screen reads. Whoever needs one takes it back to `strings`. */
export default {
  updateDes: '发现新版本',
  settingsdownloadTip: '温馨提示',
  settingsdownloadBtnOk: '确认',
  settingsdownloadMsg: '当前为3G/4G网络，是否确认下载？',
  qrCodescanSuc: '抱歉，该二维码无法识别',
  wechatTip: '您好，<br>微信中无法学习该内容，<br>请下载APP进行学习',
  shareInfo: {
    1: '【课程】',
    2: '【专题】',
    3: '【知识】',
    4: '【直播】',
    5: '【Orlune】',
    6: '【调研】',
    7: '【APP】',
    8: '【讨论】',
    9: '【问题】',
    10: '【文章】',
    11: '【分享】',
  } as Record<number, string>,
}
