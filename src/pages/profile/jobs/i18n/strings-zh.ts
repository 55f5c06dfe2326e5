/**
 * Holds the Chinese texts about a member's posts, and by its shape decides which keys the English
 * ones need. Statuses 2 and 4 read the same.
 */
export default {
  noDatas: '暂无数据',
  myJobs: {
    job: '本职岗位',
    jobProgress: '发展岗位',
    jobName: '我的职位',
    jobInstructions: '岗位说明书',
    competencyModel: '专业能力标准/资质模型',
    toggleUp: '展开',
    toggleDown: '收起',
    learnRequire: '学习要求',
    type: '类型',
    businessType: { 1: '课程', 2: '专题' },
    isRequired: '选/必修',
    isRequiredType: { 0: '选修', 1: '必修' },
    finishStatus: { 0: '未完成', 1: '学习中', 2: '已完成', 4: '已完成' },
    toast: { noJobInstructions: '暂无岗位说明书' },
  },
}
