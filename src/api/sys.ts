import { settings } from '../commons/session/settings'
import { ruleAPI } from './start'

/** Addresses of the system services, built anew at each call. */
export function sysAPI() {
  const { backendUrl, urlRoot } = settings().global
  const backEnd = (path: string) => `${backendUrl}/${urlRoot}${path}`
  const relative = (path: string) => urlRoot + path

  return {
    ...ruleAPI(),
    partyschool: {
      captchaUrl: backEnd('system/partyschool/captcha?rid='),
      send: backEnd('system/partyschool/send'),
    },
    topicType: relative('system/topic-type/front'),
    topicList: relative('system/topic/select-front'),
    topicIds: relative('system/topic/ids'),
    publicNotice: relative('system/operation/announcement/person-list-all'),
    insertReadStatus: relative('system/operation/announcement/insertReadStatus'),
    personListFlow: relative('system/integral-detail/person-list'),
    integralGrade: relative('system/integral-result/grade'),
    getFileInfo: relative('course-study/file/safe'),
    uploadFile: relative('human/file/upload'),
    uploadPhoto: relative('human/file/upload-base64'),
    uploadVideo: relative('human/file/upload-normal-file'),
    getFileArr: relative('human/file/find-by-ids'),
    weixinAuth: backEnd('security-center/work/wechat/auth'),
    identityNeedCheck: relative('human/identity/need-check'),
    pswCheck: relative('human/face/accessSecret-validate'),
    getRewardList: relative('system/reward/front/business-reward-member-head'),
    getReward: relative('system/reward/front/insert'),
    checkNotUserLogin: relative('security-center/free-login/config'),
  }
}
