import create from './createGensee'

/** The activity screens' own words, beside those of `activityStrings`. */
export default {
  title: '活动',
  kinds: { live: '直播', class: '班级', exam: '考试', questionnaire: '调研', external: '外部' },
  running: '正在进行',
  soon: '即将开始',
  starts: '{0} 开始',
  partly: '部分内容未能加载',
  create: {
    ...create,
    pickTime: '请选择开始时间',
    startsLate: '开始时间已过，请重新选择',
    created: '~创建成功~',
    edited: '~编辑成功~',
    youCan: '你可以',
    enter: '点此进入',
    orLater: '，或者稍后在个人中心/我的直播进入',
    insiders: '系统用户邀请',
    outsiders: '非系统用户邀请',
    key: '密钥：',
    share: '分享',
    copy: '复制',
    linking: '链接生成中...',
    retry: '点此重试',
    invitation: '邀请您参加直播"{0}"',
    learnTogether: '一起来学习吧',
    noRight: '您没有发起直播的权限',
  },
  guest: {
    title: '进行中',
    welcome: '欢迎观看直播',
    name: '请输入姓名',
    key: '请输入密钥',
    watch: '观看',
    wrongKey: '密钥错误，请核对后重试',
  },
}
