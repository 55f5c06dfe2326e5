/*
 * Turns a table of drafts into news articles with HTML content, dates, visitor counts and covers.
 * Each draft names its category by number, and that number picks both the category id and the
 * source. The dates count back from yesterday morning at the time of the call, so the news stays
 * recent however old the table is. Each call builds new objects.
 */
import { fromMessenger } from './pasted'
import { type Scene, cover } from './pictures'

export interface Article {
  id: string
  title: string
  summary: string
  content: string
  createTime: number
  visitors: number
  source: string
  cover: string
  coverPath: string
  categoryId: string
}

/**
 * Drafts point here by position, and the list of sources in `createArticles` follows the same
 * order. Append a category at the end and give it a source there, or existing articles change
 * theirs.
 */
export const categories = [
  { id: 'news-company', name: '公司动态' },
  { id: 'news-learning', name: '学习活动' },
  { id: 'news-people', name: '员工故事' },
]

/**
 * Whatever follows the summary is the body, one paragraph per string. At least one is needed,
 * because the first is written into the content without a check.
 */
type Draft = [title: string, category: number, scene: Scene, summary: string, ...text: string[]]

const drafts: Draft[] = [
  [
    '青澜学院全新上线，随时随地开启学习',
    0,
    'rocket',
    '课程、考试、直播、问答，如今都装进了口袋。',
    '今天起，青澜学院移动端面向全体员工开放。首页会按照所在机构推荐学习内容，学习进度在手机和电脑之间自动同步。',
    '学习发展部负责人孙婉清介绍：“我们希望学习不再是另外安排的一件事，而是通勤路上、会议间隙就能完成的小习惯。”',
    '使用中有任何建议，欢迎在个人中心提交意见反馈。',
  ],
  [
    '智能制造基地连续安全生产 1000 天',
    0,
    'shield',
    '一千天里，班组累计排查隐患 2863 项。',
    '12 月 18 日，智能制造基地迎来连续安全生产第 1000 天。安全环保主管陆致远把成绩归功于每天早上的十分钟：开班前，每个班组都要说出当天最大的一处风险。',
    '基地将在明年把这一做法整理成课程，向全集团推广。',
  ],
  [
    '“数字化技能提升季”报名开启',
    1,
    'laptop',
    '百门精品课、四场直播，完成学习还能兑换好书。',
    '提升季从 1 月 5 日持续到 2 月 28 日，分为数据分析、智能办公和产品思维三条路线。每条路线包含六门课程和一次线上作业。',
    '完成任意一条路线即可获得电子证书，前 200 名还将收到一本由讲师挑选的图书。',
  ],
  [
    '从客服到产品经理：江楠的转岗之路',
    2,
    'talk',
    '“客户的每一次抱怨，都是一份需求文档。”',
    '三年前，江楠在客户服务中心每天接听六十通电话。他把重复出现的问题记在表格里，半年后，这张表格变成了一份产品改进建议。',
    '如今他在产品研发中心负责服务工单系统。“我学完了产品经理能力地图的全部课程，但最有用的一课，还是那六十通电话。”',
  ],
  [
    '华东分公司乔迁新址',
    0,
    'parcels',
    '新办公区设有开放图书角和两间直播教室。',
    '华东分公司本周迁入滨江新址。新办公区按项目组划分，中庭的图书角收藏了同事们捐赠的四百余册图书。',
    '两间直播教室已经接入青澜学院，分公司的讲师可以直接在这里开播。',
  ],
  [
    '第六期青澜领航班顺利结业',
    1,
    'mountain',
    '32 位新任经理完成了九十天的训练。',
    '领航班围绕目标、反馈和授权三个主题展开，每位学员都带着自己团队的真实课题来上课。',
    '结业答辩上，赵一帆的“让评审会缩短一半”获得最佳实践奖。',
  ],
  [
    '读书会第 24 期：《刻意练习》共读招募',
    1,
    'books',
    '四周、四次讨论，每天只读二十分钟。',
    '本期由吴雨桐领读。我们会在话题“读书会”里打卡，每周五晚上线上讨论。',
    '名额 40 人，报名后将收到电子版导读手册。',
  ],
  [
    '韩磊：让老设备再跑十年',
    2,
    'gears',
    '他把二十年的维修经验录成了 36 节短视频。',
    '韩磊进厂时，三号线刚刚投产。二十年过去，这条线的故障率反而逐年下降。',
    '“经验留在我一个人身上，设备就只能等我一个人。”今年，他的系列课成为设备维护岗位的必修内容。',
  ],
  [
    '集团发布 2026 年人才发展计划',
    0,
    'chart',
    '每位员工每年至少拥有 40 小时学习时间。',
    '计划提出三项举措：岗位能力地图全覆盖、内部讲师队伍扩大一倍、学习成果与晋升评估挂钩。',
    '各部门将在一月底前完成学习需求调研。',
  ],
  [
    '冬日健步走活动圆满结束',
    2,
    'plant',
    '1206 位同事一起走过了 4800 万步。',
    '三周的活动里，客户服务中心以人均 16 万步位列团队第一。',
    '活动积分已经发放到个人账户，可以在积分商城使用。',
  ],
  [
    '内训师招募：把你的经验讲给更多人听',
    1,
    'microphone',
    '无需授课经历，认证训练营会陪你准备第一堂课。',
    '只要你在岗位上有三年以上的实践，并且愿意分享，就可以报名。',
    '训练营为期两天，结业后将获得内训师认证和专属讲师主页。',
    fromMessenger,
  ],
  [
    '客户服务中心荣获行业服务创新奖',
    0,
    'trophy',
    '首次响应时间缩短到 38 秒。',
    '评委会特别提到中心建立的“问题回流”机制：每周最集中的十个问题，会在下一周变成一节五分钟的微课。',
    '刘浩然代表团队领奖时说，这个奖属于每一位愿意多问一句的同事。',
  ],
]

const day = 86_400_000

/** Articles of the last weeks, the newest first. */
export function createArticles(): Article[] {
  // `setHours` returns milliseconds, so this is 9:30 local time, one day back. Even a call shortly
  // after midnight gives no article a date in the future.
  const morning = new Date().setHours(9, 30, 0, 0) - day
  return drafts.map(([title, category, scene, summary, ...text], place) => {
    const coverPath = cover(scene, 2)
    // Text that opens with `<` counts as finished markup and isn't wrapped in a paragraph. The
    // first piece is split off because the picture goes right after it.
    const [opening, ...rest] = text.map((one) => (one.startsWith('<') ? one : `<p>${one}</p>`))
    // Each article is three days and 45 minutes older than the one before: the first is from 9:30
    // yesterday, the second from 8:45 three days earlier. Visitors fall by 127 each time, from
    // 1843 to 446 for the twelfth; a sixteenth draft would go below zero.
    return {
      id: `article-${place + 1}`,
      title,
      summary,
      content: `${opening}<p><img src="/${coverPath}"></p>${rest.join('')}`,
      createTime: morning - place * 3 * day - place * 2_700_000,
      visitors: 1843 - place * 127,
      source: ['集团办公室', '学习发展部', '企业文化部'][category]!,
      cover: coverPath,
      coverPath,
      categoryId: categories[category]!.id,
    }
  })
}
