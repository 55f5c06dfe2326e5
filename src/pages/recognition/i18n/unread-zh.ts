/** Texts of the platform's table that no screen reads. Whoever needs one takes it back to `strings`. */
export default {
  noEnterCompany: '企业不存在',
  loginPasswordErr: '登录密码输入错误',
}
