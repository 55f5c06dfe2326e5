/*
 * Holds the English wording for the demo's Chinese texts and swaps it in, one value at a time.
 * `english` is keyed by the complete text, and `inEnglish` looks a string up whole before trying
 * the pieces between markup signs. A key must therefore match to the last sign, full-width
 * punctuation and spaces included: changing a text elsewhere without its key here leaves it in
 * Chinese. One key has one translation wherever it appears. The imported subjects are spread
 * first, so an entry written here wins over one with the same key there.
 */
import { subjectsEnglish } from './study/subjectsEnglish'

/**
 * What the demo's texts say to members who read English. A text that stands here is replaced in every
 * answer, alone or within markup; any other stays as it is.
 */
export const english: Record<string, string> = {
  ...subjectsEnglish,
  // Organisations and people
  青澜集团: 'Qinglan Group',
  青澜: 'Qinglan',
  青澜学院: 'Qinglan Academy',
  华东分公司: 'East Branch',
  销售学院: 'Sales School',
  产品研发中心: 'Product Development',
  华东分公司市场部: 'East Branch Marketing',
  人力资源部: 'Human Resources',
  客户服务中心: 'Customer Service',
  财务管理部: 'Finance',
  智能制造基地: 'Smart Factory',
  集团办公室: 'Group Office',
  学习发展部: 'Learning & Development',
  企业文化部: 'Corporate Culture',
  产品经理: 'Product Manager',
  林晓: 'Lin Xiao',
  周予安: "Zhou Yu'an",
  陈默: 'Chen Mo',
  赵一帆: 'Zhao Yifan',
  孙婉清: 'Sun Wanqing',
  刘浩然: 'Liu Haoran',
  黄思远: 'Huang Siyuan',
  徐静怡: 'Xu Jingyi',
  郑凯: 'Zheng Kai',
  吴雨桐: 'Wu Yutong',
  冯子涵: 'Feng Zihan',
  韩磊: 'Han Lei',
  唐小鸥: "Tang Xiao'ou",
  曹明哲: 'Cao Mingzhe',
  彭若溪: 'Peng Ruoxi',
  宋佳怡: 'Song Jiayi',
  董晨: 'Dong Chen',
  袁芳: 'Yuan Fang',
  陆致远: 'Lu Zhiyuan',
  江楠: 'Jiang Nan',
  魏欣然: 'Wei Xinran',
  沈默: 'Shen Mo',
  钱多多: 'Qian Duoduo',
  金牌讲师: 'Gold',
  高级讲师: 'Senior',
  中级讲师: 'Advanced',

  // The home page
  首页: 'Home',
  课程: 'Courses',
  专题: 'Subjects',
  知识: 'Library',
  考试: 'Exams',
  我的: 'Me',
  资讯: 'News',
  问答: 'Q&A',
  排行榜: 'Ranking',
  活动: 'Activities',
  积分商城: 'Mall',
  轮播图: 'Banner',
  快捷导航: 'Navigation',
  推荐学习: 'Picked for you',
  最新上线: 'New arrivals',
  热门知识: 'Popular documents',
  热门话题: 'Hot topics',
  讲师榜: 'Top lecturers',
  企业资讯: 'Company news',
  最热课程: 'Trending',
  分公司必修: 'Branch essentials',
  同事都在问: 'Colleagues ask',
  华东动态: 'East Branch news',
  销售必修课: 'Sales essentials',
  标杆案例: 'Best cases',
  数字化技能提升季: 'Digital Skills',
  '百门精品课，1 月 5 日开启': 'A hundred courses from 5 January',
  '三条学习路线，四场专家直播。完成任意一条路线，即可获得电子证书。':
    'Three learning paths and four live sessions. Finish any path to earn a certificate.',
  青澜领航班招募: 'Lead the Way',
  给新任经理的九十天训练: 'Ninety days for new managers',
  '第七期领航班面向任职一年以内的经理开放报名，名额 36 人。':
    'The seventh class is open to managers in their first year. There are 36 places.',
  '安全月 · 学起来': 'Safety Month',
  '八节短课，守住每一道防线': 'Eight short lessons that matter',
  '八节短课，覆盖用电、消防、设备操作和应急处置。':
    'Eight short lessons on electricity, fire, machines and emergencies.',
  年度学习报告: 'Your Year in Learning',
  看看这一年你走了多远: 'See how far you have come',
  '年度学习报告将在 12 月 31 日生成，届时可以在个人中心查看。':
    'Your report will be ready on 31 December. You will find it in your profile.',

  // Courses
  新员工入职第一课: 'Welcome Aboard',
  '项目管理实战：从计划到复盘': 'Projects from Plan to Review',
  高效沟通的五个习惯: 'Five Habits of Clear Talk',
  'Excel 数据分析进阶': 'Data Analysis with Excel',
  安全生产警示教育: 'Lessons from Accidents',
  从业务骨干到团队管理者: 'From Expert to Manager',
  客户投诉处理七步法: 'Complaints in Seven Steps',
  人工智能办公应用入门: 'AI at the Office',
  读懂三张财务报表: 'Reading Financial Statements',
  精益生产与现场改善: 'Lean on the Shop Floor',
  商务谈判技巧: 'Negotiation Skills',
  信息安全意识必修: 'Information Security for All',
  结构化思维与表达: 'Structured Thinking',
  用户研究方法: 'User Research',
  时间管理与自我效能: 'Managing Your Time',
  设备点检标准作业: 'Machine Checks Step by Step',
  合同法律风险防范: 'Contracts without Surprises',
  大客户销售策略: 'Selling to Key Accounts',
  职场压力与情绪管理: 'Stress and Feelings at Work',
  供应链管理基础: 'Supply Chain Basics',
  演讲与幻灯片设计: 'Talks and Slides',
  质量管理工具箱: 'The Quality Toolbox',
  团队复盘引导术: 'Leading a Team Review',

  // Subjects, live sessions, exams, surveys and classes
  '新任经理 90 天训练营': 'The First 90 Days',
  数字化转型系列课: 'Going Digital',
  金牌客服成长之路: 'The Road to Great Service',
  安全月专题学习: 'Safety Month',
  产品经理能力地图: "Product Manager's Map",
  智能制造技能提升: 'Smart Factory Skills',
  校招新人启航计划: 'Graduates Set Sail',
  财务人员继续教育: 'Finance Refresher',
  '总裁面对面：2026 战略解读': 'Town Hall: Strategy 2026',
  '直播课：大模型如何改变工作': 'How AI Changes Our Work',
  老客户经营经验分享: 'Keeping Good Customers',
  年终述职怎么讲: 'Presenting Your Year',
  '2026 年信息安全知识考试': 'Information Security 2026',
  产品知识月度测验: 'Monthly Product Quiz',
  安全生产责任制考核: 'Safety Duties',
  项目管理认证模拟考: 'Project Management Mock Exam',
  员工学习需求调研: 'What Do You Want to Learn?',
  食堂满意度问卷: 'How Is the Canteen?',
  年度培训效果评估: "This Year's Training",
  '青澜领航班 · 第六期': 'Lead the Way · Class 6',
  内训师认证培训班: 'Trainer Certification',
  班组长能力提升班: 'Skills for Shift Leaders',
  城市读书节线上展: 'City Book Festival Online',

  // Documents and questions
  '跨部门项目推进不动，怎么破局？': 'How do I get a stuck cross-team project moving?',
  '新人如何快速熟悉公司的产品线？': 'What is the quickest way to learn our products?',
  '有没有好用的周报写作框架？': 'Is there a good frame for weekly reports?',
  '客户反复修改需求时如何守住边界？': 'How do you handle ever-changing requests?',
  '生产线换型时间还能怎么压缩？': 'How can we shorten changeovers further?',
  '第一次带团队，最该避开哪些坑？': 'Leading a team for the first time: what to avoid?',
  '大家平时怎么安排线上课程的学习时间？': 'When do you find time for online courses?',
  '数据看板里的环比和同比该看哪个？': 'Month on month or year on year?',
  '内训师认证需要准备哪些材料？': 'What do I need for trainer certification?',
  '远程会议怎样让每个人都开口？': 'How do you get everyone talking in remote meetings?',

  // Topics
  岗位能力: 'Skills for the Job',
  成长与生活: 'Growth and Life',
  项目管理: 'Project Management',
  客户服务: 'Customer Service',
  精益生产: 'Lean Production',
  数据分析: 'Data Analysis',
  领导力: 'Leadership',
  安全生产: 'Safety at Work',
  产品设计: 'Product Design',
  新人成长: 'Newcomers',
  商务沟通: 'Communication',
  人工智能: 'AI',
  健康生活: 'Healthy Living',
  读书会: 'Book Club',

  // News
  公司动态: 'Company',
  学习活动: 'Learning',
  员工故事: 'People',
  '青澜学院全新上线，随时随地开启学习': 'Qinglan Academy is here: learn wherever you are',
  '课程、考试、直播、问答，如今都装进了口袋。':
    'Courses, exams, live sessions and answers, all in your pocket.',
  '今天起，青澜学院移动端面向全体员工开放。首页会按照所在机构推荐学习内容，学习进度在手机和电脑之间自动同步。':
    'From today the mobile academy is open to everyone. The home page recommends what suits your organisation, and your progress follows you from phone to computer.',
  '学习发展部负责人孙婉清介绍：“我们希望学习不再是另外安排的一件事，而是通勤路上、会议间隙就能完成的小习惯。”':
    '"Learning shouldn\'t be one more thing to plan," says Sun Wanqing, who leads learning and development. "It should be a small habit, on the way to work or between two meetings."',
  '使用中有任何建议，欢迎在个人中心提交意见反馈。':
    'Any ideas? Send us your feedback from your profile.',
  '智能制造基地连续安全生产 1000 天': 'Smart Factory: 1,000 days without an accident',
  '一千天里，班组累计排查隐患 2863 项。': 'In that time the shifts found and removed 2,863 risks.',
  '12 月 18 日，智能制造基地迎来连续安全生产第 1000 天。安全环保主管陆致远把成绩归功于每天早上的十分钟：开班前，每个班组都要说出当天最大的一处风险。':
    'On 18 December the Smart Factory counted its 1,000th day without an accident. Lu Zhiyuan, head of safety, thanks ten minutes every morning: before work begins, each shift names the biggest risk of the day.',
  '基地将在明年把这一做法整理成课程，向全集团推广。':
    'Next year the habit becomes a course for the whole group.',
  '“数字化技能提升季”报名开启': 'Digital Skills: places are open',
  '百门精品课、四场直播，完成学习还能兑换好书。':
    'A hundred courses, four live sessions, and a good book at the end.',
  '提升季从 1 月 5 日持续到 2 月 28 日，分为数据分析、智能办公和产品思维三条路线。每条路线包含六门课程和一次线上作业。':
    'From 5 January to 28 February there are three paths: data analysis, the smart office and product thinking. Each has six courses and one piece of homework.',
  '完成任意一条路线即可获得电子证书，前 200 名还将收到一本由讲师挑选的图书。':
    'Finish any path to earn a certificate. The first 200 also get a book that our lecturers chose.',
  '从客服到产品经理：江楠的转岗之路': "From the hotline to product manager: Jiang Nan's way",
  '“客户的每一次抱怨，都是一份需求文档。”': '"Every complaint is a specification."',
  '三年前，江楠在客户服务中心每天接听六十通电话。他把重复出现的问题记在表格里，半年后，这张表格变成了一份产品改进建议。':
    'Three years ago Jiang Nan took sixty calls a day. He noted what came up again and again; half a year later his list was a plan for a better product.',
  '如今他在产品研发中心负责服务工单系统。“我学完了产品经理能力地图的全部课程，但最有用的一课，还是那六十通电话。”':
    'Today he runs our ticket system. "I took every course on the product manager\'s map," he says. "But the best lesson were those sixty calls."',
  华东分公司乔迁新址: 'East Branch moves house',
  '新办公区设有开放图书角和两间直播教室。':
    'The new office has an open library and two studios for live classes.',
  '华东分公司本周迁入滨江新址。新办公区按项目组划分，中庭的图书角收藏了同事们捐赠的四百余册图书。':
    'East Branch moved to the riverside this week. Teams now sit by project, and colleagues gave more than four hundred books to the library in the atrium.',
  '两间直播教室已经接入青澜学院，分公司的讲师可以直接在这里开播。':
    "Both studios are connected to the academy, so that the branch's lecturers can go live from here.",
  第六期青澜领航班顺利结业: 'Class 6 of Lead the Way graduates',
  '32 位新任经理完成了九十天的训练。': '32 new managers finished their ninety days.',
  '领航班围绕目标、反馈和授权三个主题展开，每位学员都带着自己团队的真实课题来上课。':
    'The class is about goals, feedback and delegation. Everyone brought a real problem of their own team.',
  '结业答辩上，赵一帆的“让评审会缩短一半”获得最佳实践奖。':
    'The prize for the best practice went to Zhao Yifan, who cut review meetings by half.',
  '读书会第 24 期：《刻意练习》共读招募': 'Book club 24: Peak, by Anders Ericsson',
  '四周、四次讨论，每天只读二十分钟。': 'Four weeks, four talks, twenty minutes a day.',
  '本期由吴雨桐领读。我们会在话题“读书会”里打卡，每周五晚上线上讨论。':
    'Wu Yutong leads the reading. We check in daily under the topic "Book Club" and talk online every Friday evening.',
  '名额 40 人，报名后将收到电子版导读手册。':
    'There are 40 places. You will get a reading guide when you sign up.',
  '韩磊：让老设备再跑十年': 'Han Lei keeps old machines young',
  '他把二十年的维修经验录成了 36 节短视频。':
    'He turned twenty years of repairs into 36 short videos.',
  '韩磊进厂时，三号线刚刚投产。二十年过去，这条线的故障率反而逐年下降。':
    'When Han Lei joined, line 3 was brand new. Twenty years later it fails less often every year.',
  '“经验留在我一个人身上，设备就只能等我一个人。”今年，他的系列课成为设备维护岗位的必修内容。':
    '"As long as only I know how, the machine has to wait for me." This year his videos became required learning for all maintenance staff.',
  '集团发布 2026 年人才发展计划': 'Our plan for people in 2026',
  '每位员工每年至少拥有 40 小时学习时间。': 'Everyone gets at least 40 hours a year to learn.',
  '计划提出三项举措：岗位能力地图全覆盖、内部讲师队伍扩大一倍、学习成果与晋升评估挂钩。':
    'The plan has three parts: a map of skills for every job, twice as many lecturers of our own, and learning that counts for promotion.',
  '各部门将在一月底前完成学习需求调研。':
    'By the end of January every department will have said what it needs.',
  冬日健步走活动圆满结束: 'The winter walk is over',
  '1206 位同事一起走过了 4800 万步。': '1,206 colleagues took 48 million steps.',
  '三周的活动里，客户服务中心以人均 16 万步位列团队第一。':
    'In three weeks Customer Service came first, with 160,000 steps each.',
  '活动积分已经发放到个人账户，可以在积分商城使用。':
    'Your points are in your account and can be spent in the mall.',
  '内训师招募：把你的经验讲给更多人听': 'Become a trainer and share what you know',
  '无需授课经历，认证训练营会陪你准备第一堂课。':
    'You need no experience in teaching: we prepare your first class with you.',
  '只要你在岗位上有三年以上的实践，并且愿意分享，就可以报名。':
    'Three years in your job and a wish to share are all it takes.',
  '训练营为期两天，结业后将获得内训师认证和专属讲师主页。':
    'After two days you are a certified trainer with a page of your own.',
  客户服务中心荣获行业服务创新奖: 'Customer Service wins an innovation award',
  '首次响应时间缩短到 38 秒。': 'The first answer now comes after 38 seconds.',
  '评委会特别提到中心建立的“问题回流”机制：每周最集中的十个问题，会在下一周变成一节五分钟的微课。':
    'The jury liked one idea above all: the ten most frequent questions of a week become a lesson of five minutes in the next.',
  '刘浩然代表团队领奖时说，这个奖属于每一位愿意多问一句的同事。':
    'The prize belongs to everyone who asks one question more, said Liu Haoran on behalf of the team.',

  // Comments
  '这门课把复杂的流程讲得特别清楚，第二天就用在了周会上，团队反馈很好。':
    'It makes a difficult process clear. I used it in our weekly meeting the next day, and the team liked it.',
  '第三章的案例和我们部门的情况几乎一模一样，建议大家先看这一章。':
    'The case in chapter three could be our own department. Start there.',
  '请问课件里提到的复盘模板可以下载吗？': 'Can the review template be downloaded?',
  '讲师的节奏刚刚好，通勤路上听完一节没有压力。':
    'Just the right pace: one lesson fits my way to work.',
  '学完之后做了一版自己的思维导图，放在部门共享盘里，需要的同事可以自取。':
    'I drew a mind map afterwards. It is on our shared drive for whoever needs it.',
  '已经推荐给组里的新同事了👍': 'Recommended to our new colleagues 👍',
  '内容扎实，但希望增加一些制造现场的例子，比如换线、点检这类每天都会遇到的场景。如果能配上班组长的访谈就更好了：我们在推行标准作业的时候，最大的困难不是方法本身，而是怎样让每个班次都用同一种语言描述问题。上个月我们试着把这门课的五步法贴在看板上，每天开班前用三分钟过一遍，两周以后交接班遗漏的事项少了一半，这个做法也欢迎其他产线参考。':
    "Solid, but I would like more examples from the shop floor: changeovers, daily checks, the things we meet every day. Talks with shift leaders would help, too. When we introduced standard work the method wasn't the hard part; it was to make every shift describe a problem in the same words. Last month we put the five steps of this course on our board and went through them for three minutes before work. After two weeks only half as much was forgotten at handover. Other lines are welcome to copy that.",
  '记一下重点：': 'To remember:',
  '先定目标，再排优先级，最后才是工具。': 'First the goal, then the priorities, and tools last.',
  '二刷，还是有新收获。': 'Second time through, and still something new.',
  '同感，我们组也在用。': 'Same here, we use it too.',
  '可以的，在课程附件里就能找到。': 'Yes, it is among the attachments.',
  '收到，下周的版本会补充现场案例。': "Noted. Next week's version will have some.",
  '有问题可以随时找我交流。': 'Ask me any time.',

  // Where courses are sorted, and what is in them
  专业技能: 'Professional Skills',
  研发与制造: 'Development and Production',
  现场改善: 'Shop Floor',
  快速换型: 'Quick Changeover',
  标准作业: 'Standard Work',
  质量管理: 'Quality',
  设备维护: 'Maintenance',
  供应链: 'Supply Chain',
  用户研究: 'User Research',
  设计思维: 'Design Thinking',
  市场与客户: 'Market and Customers',
  大客户销售: 'Key Accounts',
  商务谈判: 'Negotiation',
  品牌传播: 'Brand',
  渠道管理: 'Channels',
  售后支持: 'After-Sales',
  财务与法务: 'Finance and Law',
  管理与领导力: 'Management and Leadership',
  带好团队: 'Leading a Team',
  新任经理: 'New Managers',
  团队复盘: 'Team Reviews',
  通用能力: 'General Skills',
  沟通表达: 'Communication',
  自我管理: 'Self-Management',
  办公软件: 'Office Software',
  安全与合规: 'Safety and Compliance',
  信息安全: 'Information Security',
  区域销售: 'Regional Sales',
  客户拜访: 'Customer Visits',
  新人带教: 'Mentoring',
  '欢迎加入青澜！这门课带你认识公司的历史、安全要求和学习平台。':
    'Welcome to Qinglan! Meet our history, our safety rules and the academy.',
  '请按顺序学习：看完视频和手册，再参加课后测验。':
    'One after the other, please: video and handbook first, then the quiz.',
  '学完后你会拿到入职第一枚徽章。': 'At the end your first badge is waiting.',
  '第一章　认识青澜': 'Chapter 1: This is Qinglan',
  欢迎来到青澜: 'Welcome to Qinglan',
  '创始人说：我们为什么出发': 'Our founder: why we began',
  '第二章　安心工作': 'Chapter 2: Working Safely',
  新员工手册: 'Employee handbook',
  '第三章　课后测验': 'Chapter 3: Quiz',
  入职知识测验: "Newcomers' quiz",
  项目管理实战: 'Projects in Practice',
  从一张白纸开始计划: 'Planning from a blank page',
  项目周报模板: 'Weekly report template',
  '第一部分　倾听': 'Part 1: Listening',
  倾听的三个层次: 'Three levels of listening',
  练习清单: 'Exercises',
  '第二部分　表达（按顺序学习）': 'Part 2: Speaking (in this order)',
  金字塔结构: 'The pyramid',
  一分钟电梯汇报: 'One minute in the lift',
  '示范：向上汇报': 'Reporting to your manager',
  课程内容: 'Lessons',
  课程讲解: 'Lesson',
  课程讲义: 'Handout',
  课后回顾: 'Review',

  // Live sessions
  '讲师直播分享，并在线回答大家的问题。可以先在“直播资源”里看看相关资料。':
    'A live talk with time for your questions. The resources below are a good start.',
  '总裁带你读懂 2026 年的三个重点：客户、质量和人才。直播最后二十分钟现场答疑，请把问题发在聊天里。':
    'Our president explains the three goals of 2026: customers, quality and people. The last twenty minutes are yours: ask in the chat.',
  '二十年制造业管理经验，主持过三次集团战略规划，擅长把复杂的目标讲成每个人都能执行的下一步。':
    'Twenty years in manufacturing and three group strategies. Turns great goals into next steps.',
  开场与案例背景: 'Opening and background',
  三次关键拜访: 'Three decisive visits',
  问答环节: 'Questions and answers',
  '设备异响判断（仅声音）': 'What Machines Sound Like (sound only)',
  '三分钟后开始：班前安全分享': 'In Three Minutes: Safety before the Shift',
  季度经营分析会: 'Quarterly Business Review',
  '经典回顾：复盘的力量': 'Best of: The Power of Reviews',
  '新任经理沙龙（筹备中）': "New Managers' Salon (in preparation)",
  '财务系统实操演示（请用电脑观看）': 'Finance System Demo (on a PC)',
  设计评审公开课: 'Open Design Review',
  产品需求怎么写: 'Writing Good Requirements',
  渠道伙伴大会: 'Partner Conference',
  客户成功案例分享会: 'Customer Success Stories',
  精益改善月度发布: 'Lean Results of the Month',
  新版报销流程答疑: 'The New Expense Claims',
  产品路线图解读: 'Our Product Roadmap',
  校招新人见面会: 'Meet Our Graduates',
  数据安全专题讲座: 'Keeping Data Safe',
  一线班组长圆桌: "Team Leaders' Round Table",
  写好周报的三个要点: 'Three Keys to Weekly Reports',
  供应商质量大会: 'Supplier Quality Day',
  情绪与压力管理: 'Feelings and Stress',
  '华东这边二十多位同事一起在看。': 'Twenty of us are watching in the East Branch.',
  '讲义会后会放到“直播资源”里。': 'You will find the slides under the resources later.',
  '质量目标按产线拆分吗？': 'Is the quality goal set for each line?',
  '人才这一部分很期待。': 'Looking forward to the part about people.',
  '这张图能再讲一遍吗？': 'Could you explain this chart once more?',
  '客户回访的数据很有说服力。': 'Those customer figures say it all.',
  '安全指标也请一起讲讲，谢谢！': 'Please say a word about safety too, thanks!',
  '<p>请大家先把手机调成静音，<b>五分钟后</b>开始演示。</p>':
    '<p>Please mute your phones. The demo begins in <b>five minutes</b>.</p>',
  '画面很清楚！': 'The picture is very clear!',
  '写周报可以用大模型吗？': 'May I write my weekly report with AI?',
  '可以，但请不要把客户名称和金额贴进去。':
    'Yes, but leave out the names and figures of customers.',
  '录像什么时候能看？': 'When can we watch the recording?',
}

/** Texts between the signs of markup and of JSON, which some records carry in a field. */
const PIECES = /[^<>"\\]+/g

/**
 * Takes a key and a value, like the callback of `JSON.stringify` or `JSON.parse`, and changes
 * strings only; property names stay as they are. The whole text goes first because some keys
 * contain markup or quotes themselves and would never match in pieces. Otherwise each run between
 * the signs is looked up: '<b>首页</b>' falls into 'b', '首页' and '/b', only the middle one is known,
 * and '<b>Home</b>' comes out. A known text inside a longer sentence isn't replaced, since a piece
 * has to match completely.
 */
export const inEnglish = (_key: string, value: unknown): unknown =>
  typeof value === 'string'
    ? (english[value] ?? value.replace(PIECES, (piece) => english[piece] ?? piece))
    : value
