/** What the colleagues have written. Questions of the catalogue and of the search stand first. */
export const questionTexts: Record<string, string> = {
  '跨部门项目推进不动，怎么破局？':
    '牵头的是我们部门，干活的有五个部门。周会上人人点头，散会后谁也不动。已经升级过一次，效果只维持了两周。有没有人真正解决过这个问题？',
  '新人如何快速熟悉公司的产品线？':
    '入职第三周，产品手册读了两遍，可客户一问还是答不上来。大家当初是怎么过这一关的？',
  '有没有好用的周报写作框架？': '每周五下午都要花两个小时，写完自己都不想看。',
  '客户反复修改需求时如何守住边界？':
    '合同签的是三个模块，现在已经改到第七版。销售说不能得罪客户，研发说再改就延期。',
  '生产线换型时间还能怎么压缩？':
    '从 48 分钟压到 26 分钟之后就卡住了。内外部作业已经分开，工装也做了快换，下一步该看哪里？',
  '第一次带团队，最该避开哪些坑？': '下个月开始带六个人，其中两位比我资历深。',
  '大家平时怎么安排线上课程的学习时间？': '通勤路上听，午休看，还是周末集中学？',
  '数据看板里的环比和同比该看哪个？': '节假日前后两个数常常一正一负，汇报时总被问住。',
  '内训师认证需要准备哪些材料？': '看了通知，还是不确定试讲视频要录多长。',
  '远程会议怎样让每个人都开口？': '十二个人开会，说话的永远是那三个。',
  '安全交底怎么讲大家才听得进去？': '班前会只有十分钟，念文件没有人听。你们都怎么做？',
  '项目复盘总是变成批斗会，怎么破？': '',
  '项目周报写给谁看？': '领导想看风险，同事想看进度，一份周报怎么兼顾？',
  '一个人同时跟三个项目，先做哪个？': '都说自己的最急。',
  '项目验收标准谁来定？': '客户说满意才算，合同里写的又是另一回事。',
  '小项目也需要立项吗？': '两个人、两周的活，走流程要一周。',
  '项目延期了，第一句话怎么跟客户说？': '先道歉，还是先给新的日期？',
  '班组长可以参加外部认证吗？': '想考一个质量工程师，不知道公司支不支持。',
  '有人一起拼团买专业书吗？': '满十本有优惠券，加微信报名。',
  'Where do you keep your interview notes?':
    'Mine are spread over three notebooks and two tools. How does your team keep them findable?',
}

/**
 * Raw material for one article, which `createPosts` turns into a post. Id, age, views and old
 * praises aren't given here, as they follow from the position in the list.
 */
export interface ArticleText {
  title: string
  /**
   * One entry for each paragraph of the content; joined with spaces they also form the plain text.
   * They enter the markup without escaping, so keep less-than signs and ampersands out of them.
   */
  paragraphs: string[]
  /**
   * Bare numbers: 3 becomes 'topic-3'.
   */
  topics: number[]
  /**
   * The number of the member who wrote it: 20 becomes 'member-20'.
   */
  by: number
  /**
   * Names the picture that `cover` makes; without it the article has an empty `img`.
   */
  scene?: 'gears' | 'chart' | 'team' | 'shield' | 'laptop' | 'books' | 'plant' | 'talk' | 'bulb'
}

/**
 * Positions matter: `peculiar` gives the video to the fourth article, attachments to the fifth and
 * seventh, and the gate to the eighth. Add new ones at the end, or these extras land on other
 * texts. Old praises fall by 5 from 64, so the 13th article would still have 4 and a 14th would
 * drop below zero.
 */
export const articleTexts: ArticleText[] = [
  {
    title: '换型 26 分钟到 14 分钟：我们做对的四件事',
    paragraphs: [
      '第一，把换型过程录下来，全班一起看。镜头里走动的时间占了四成，没有人自己察觉到。',
      '第二，工具跟着车走。所有扳手按使用顺序挂在一辆小车上，少走 120 步。',
      '第三，预热提前到上一批最后十件。第四，首件检验改成并行。',
    ],
    topics: [3],
    by: 8,
    scene: 'gears',
  },
  {
    title: '一张看板只回答一个问题',
    paragraphs: [
      '上个季度我们删掉了 61% 的图表，看板的打开次数反而翻了一倍。',
      '每张图先写一句话：看完以后谁会做什么？写不出来的，就不该放上去。',
    ],
    topics: [4, 10, 1],
    by: 12,
    scene: 'chart',
  },
  {
    title: '把年长的下属变成盟友',
    paragraphs: [
      '第一次谈话我只问了三个问题：什么事你不想再做了？什么事你觉得我们做错了？你希望我帮你挡掉什么？',
      '半年后，他成了团队里最愿意带新人的人。',
    ],
    topics: [5],
    by: 6,
    scene: 'team',
  },
  {
    title: '两分钟看懂：上锁挂牌的五个动作',
    paragraphs: ['上周在二号线录的小视频，新来的同事可以直接照着做。'],
    topics: [6, 3],
    by: 20,
    scene: 'shield',
  },
  {
    title: '用大模型写会议纪要，先想清楚这三点',
    paragraphs: [
      '会议录音能不能上传？纪要由谁负责？错了怎么改？想清楚以后，每周能省下三个小时。',
      '附件是我们组在用的提示词清单，欢迎补充。',
    ],
    topics: [10],
    by: 23,
    scene: 'laptop',
  },
  {
    title: '读书会第九期：《卓有成效的管理者》笔记',
    paragraphs: ['最触动我的一句：先做重要的事，一次只做一件。', '下期读什么？在讨论里投票吧。'],
    topics: [12],
    by: 19,
    scene: 'books',
  },
  {
    title: 'How we halved our design review time',
    paragraphs: [
      'We stopped presenting. Everyone reads the proposal in silence for eight minutes, writes comments, and only then do we talk.',
      'Quiet colleagues now shape more decisions than the loud ones. The template is attached.',
    ],
    topics: [7, 9],
    by: 4,
    scene: 'bulb',
  },
  {
    title: 'A field guide to saying no to features',
    paragraphs: [
      'Every feature has a sponsor and nobody who maintains it. These are the six questions that I ask before a single screen is drawn.',
      'The third one usually ends the discussion.',
    ],
    topics: [7],
    by: 4,
  },
  {
    title: '投诉电话的前三十秒',
    paragraphs: ['先重复客户的原话，再说你会做什么，最后才解释原因。顺序反了，就要多花十分钟。'],
    topics: [2, 9],
    by: 7,
    scene: 'talk',
  },
  {
    title: '工位上的五个肩颈动作',
    paragraphs: ['每两小时做一遍，三周以后我的头痛少了一半。'],
    topics: [11],
    by: 14,
    scene: 'plant',
  },
]

/**
 * Picked by the sum of post place and discussion number, modulo the length, so neighbours under
 * one post differ. The 24 discussions of the first post run through all ten texts twice and then
 * use the first four again. An empty list would leave no text to pick. Less-than signs are fine
 * here, because `written` escapes them.
 */
export const remarkTexts = [
  '我们组用过一个办法：每个部门只认领一件事，写上名字和日期，贴在大家都看得到的地方。两周以后就没有人再推了。',
  '先找到真正着急的那个人，让他来开会。',
  '同样的问题，关注一下。',
  '建议从最小的一步开始，别一上来就改流程。',
  '去年踩过这个坑：工具换了三个，问题还在。后来发现是目标没有说清楚。',
  '可以看看《项目管理实战：从计划到复盘》第三章，案例几乎一模一样。',
  'We solved this with a shared checklist. Happy to show you, just drop by.',
  '数字 3 < 5 谁都知道，难的是先定哪个算 3。',
  '谢谢分享，已经转给同事了👍',
  '补充一点：结果要在第二天上午之前反馈，拖过一周就没人记得了。',
]

/**
 * Picked like the remarks, but by discussion and reply number. Under the first discussion, the
 * seventh of the 14 replies repeats the first text.
 */
export const replyTexts = [
  '具体是怎么分工的？方便展开说说吗？',
  '收到，下周试试。',
  '试过了，有效！',
  'Good point, thank you.',
  '我们这边情况不太一样，一线员工没有电脑。',
  '可以私下把模板发我一份吗？',
]
