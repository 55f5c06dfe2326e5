/**
 * Holds the texts about judging, works and competitions, which the English file exports unchanged.
 */
export default {
  judges: { myJudges: '我是评委', number: '评委评分', sheet: '评分表评分' },
  works: {
    myWorks: '我的作品',
    editWorks: '编辑作品',
    cover: '作品封面',
    nameHint: '给作品命个名吧',
    confirm: '确认',
  },
  Match: { myMatch: '我的竞赛', MatchList: '我的赛事' },
}
