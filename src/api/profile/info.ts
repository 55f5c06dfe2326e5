import { at } from '../at'

/** Addresses of the member's own record, numbers and settings, built anew at each call. */
export const infoAPI = () => ({
  totalTime: at('course-study/course-study-progress/total-time'),
  grade: at('system/integral-result/grade'),
  task: at('human/task'),
  myTask: at('human/task'),
  myself: at('human/member/edit-detail'),
  changeMySelftMessage: at('human/member/update-person'),
  usePhoneNumberList: at('human/member-phone'),
  changePhoneNumber: at('human/member/verification-code'),
  sendPhoneMessage: at('human/member/verification-code'),
  sendPhoneCode: at('human/member/verification-pass-code'),
  updatePerson: at('human/member/update-person'),
  getEditAesDetail: at('human/member/edit-aes-detail'),
  pdateMemberInfo: at('human/member/update-member-info'),
  checkOldCaptcha: at('human/member/check-old-captcha'),
  validateCode: at('human/member/app-validate-code'),
  checkEmailAvailable: at('human/member/check-email'),
  uploadPhoto: at('human/file/upload-base64'),
  uploadVideo: at('human/file/upload-normal-file'),
  getLearnOther: at('system/credit/detail-hour-member'),
  ruleConfig: at('system/rule-config/key?key='),
  dataBoardPower: at('system/grant/find-dashboard-grant'),
  about: {
    getImgId: at('system/advertisement-config/get-by-type'),
    getImgPath: at('system/advertisement-config-image'),
  },
})
