/*
 * Collects the addresses of topics, notices, points, uploads, identity checks and rewards, and
 * merges in the rule addresses from `start.ts`. Most go through `at`; the captcha and WeChat
 * sign-in entries are written out in full by `backEnd`.
 */
import { settings } from '../commons/session/settings'
import { at } from './at'
import { ruleAPI } from './start'

/** Addresses of the system services, built anew at each call. */
export function sysAPI() {
  // Read within the call, so each call takes the settings in force at that moment.
  const { backendUrl, urlRoot } = settings().global
  // Nothing stands between `urlRoot` and the path, so a `urlRoot` that isn't empty must bring its
  // own closing slash.
  const backEnd = (path: string) => `${backendUrl}/${urlRoot}${path}`

  return {
    ...ruleAPI(),
    partyschool: {
      captchaUrl: backEnd('system/partyschool/captcha?rid='),
      send: backEnd('system/partyschool/send'),
    },
    topicType: at('system/topic-type/front'),
    topicList: at('system/topic/select-front'),
    topicIds: at('system/topic/ids'),
    publicNotice: at('system/operation/announcement/person-list-all'),
    insertReadStatus: at('system/operation/announcement/insertReadStatus'),
    personListFlow: at('system/integral-detail/person-list'),
    integralGrade: at('system/integral-result/grade'),
    getFileInfo: at('course-study/file/safe'),
    uploadFile: at('human/file/upload'),
    uploadPhoto: at('human/file/upload-base64'),
    uploadVideo: at('human/file/upload-normal-file'),
    getFileArr: at('human/file/find-by-ids'),
    weixinAuth: backEnd('security-center/work/wechat/auth'),
    identityNeedCheck: at('human/identity/need-check'),
    pswCheck: at('human/face/accessSecret-validate'),
    getRewardList: at('system/reward/front/business-reward-member-head'),
    getReward: at('system/reward/front/insert'),
    checkNotUserLogin: at('security-center/free-login/config'),
  }
}
