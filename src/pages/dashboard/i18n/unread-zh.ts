/** Texts of the platform's table that no screen reads. Whoever needs one takes it back to `strings`. */
export default {
  datePicker: {
    settingInterval: '区间设置',
    weeks: ['日', '一', '二', '三', '四', '五', '六'],
    selectInterval: '选中区间:',
    databoard: '生成数据看板',
    goBaack: '返回',
    noSelectInfo: '请选择区间',
    dataAbnormal: '数据加载异常',
  },
  operation: {
    userDistribution: '用户分布',
    accessUsersTotal: '累计访问次数',
    studentRegistered: '注册学员',
    trafficDistribution: '流量分布',
    terminalDistribution: '终端分布',
    accessBehavior: '访问行为',
    timeInterval: '时段',
    dataStatistics: '数据统计',
    statuyNum: '学习人数',
    registerNum: '注册人数',
    resourcesNumber: '资源总学习次数',
    resourcesTotal: '资源总数',
    rerCapitaTime: '人均学习时长',
    statusTotalTime: '总的学习时长',
  },
}
