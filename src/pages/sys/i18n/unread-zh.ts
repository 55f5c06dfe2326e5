/** Texts of the platform's table that no screen reads. Whoever needs one takes it back to `strings`. */
export default {
  loginSwitchTo: '切换到',
  loginLearningServiceHotline: '学习服务热线',
  signupCaptcha: '验证码',
  signupCaptchaP: '6位，2分钟有效',
  signupConfirmPwordYet: '密码和确定密码不相同',
  signupAccount: '账号',
  signupResFild: '获取注册结果失败',
  signupGetFild: '获取失败',
  signupEmailRequi: '邮箱不能为空',
  // Password recovery
  getpassTitle: '找回密码',
  getpassCongratulations: '恭喜您！',
  getpassCongratulationsSucceed: '密码已重置成功',
  getpassEmailP: '请输入邮箱',
  getpassTips3: '重置密码，谢谢',
  getpassPhoneNumberP: '请输入手机号',
}
