/*
 * Builds the documents of the library once, on loading, from a short table of drafts. A draft
 * gives name, English name and type; id, file, uploader, category, age and figures follow from its
 * position, unless the draft brings values of its own. Importing the categories first matters,
 * since their loading fills the map that categoryOf reads.
 */
import { say } from '../english'
import { createMembers } from '../company/members'
import { categoryOf } from './categories'

export interface KnowledgeItem {
  id: string
  name: string
  /** 0 video, 1 audio, 2 text, 3 PDF, 4 table, 5 slides, 6 e-book, 7 plain text, 8 web, 9 archive. */
  type: number
  /** Of its file, or of a package of web pages. */
  resourceId: string
  /** Of a single web page. */
  url?: string
  uploadMember: { id: string; fullName: string }
  /**
   * The price in points, taken at a member's first download; missing means free.
   */
  integral?: number
  downloadMemberCount?: number
  browseCount?: number
  avgScore?: number
  /**
   * Only 1 appears in the list; the drafts use 0 for what is in review and 2 for what was refused.
   */
  auditStatus: number
  /**
   * 1 forbids the download; a missing value permits it.
   */
  allowDown?: number
  categoryId: string
  createTime: number
}

/**
 * Indexed by type, so the order must match the numbers there: type 3 gives 'pdf'.
 */
const extensions = ['mp4', 'mp3', 'docx', 'pdf', 'xlsx', 'pptx', 'epub', 'txt', 'h5', 'zip']

type Draft = [name: string, english: string, type: number, own?: Partial<KnowledgeItem>]

/**
 * The position of a draft, counted from 1, is its number in categories.ts and in its id. Add new
 * ones at the end, or the later documents change their categories, uploaders and figures.
 */
const drafts: Draft[] = [
  ['新员工手册（2026 版）.pdf', 'Employee handbook 2026.pdf', 3],
  ['项目周报模板.xlsx', 'Weekly report template.xlsx', 4, { integral: 5 }],
  ['客户拜访流程图解.pptx', 'Customer visits step by step.pptx', 5],
  ['设备维护保养规范.docx', 'Machine maintenance.docx', 2],
  ['品牌视觉使用指南.pdf', 'Brand guide.pdf', 3, { integral: 5 }],
  ['安全操作规程演示.mp4', 'Safe operation.mp4', 0],
  ['差旅报销常见问题.docx', 'Travel expenses FAQ.docx', 2],
  ['销售话术精选音频.mp3', 'What good sellers say.mp3', 1],
  ['年度预算编制模板.xlsx', 'Annual budget template.xlsx', 4, { integral: 500 }],
  ['会议引导工具卡.pdf', 'Meeting cards.pdf', 3, { allowDown: 1 }],
  ['电子书：把复杂的事说简单.epub', 'E-book: Simply Said.epub', 6],
  [
    '客户投诉处理七步法（交互课件）',
    'Seven steps for complaints (interactive)',
    8,
    { resourceId: 'package-7' },
  ],
  ['信息安全自测页', 'Information security: test yourself', 8, { url: '{origin}/demo/lesson' }],
  ['互动地图：认识青澜园区', 'Interactive map of our campus', 8, { resourceId: 'package-campus' }],
  ['会议室设备使用说明.txt', 'How the meeting rooms work.txt', 7],
  ['品牌素材包 2026.zip', 'Brand kit 2026.zip', 9, { integral: 10 }],
  [
    '大客户年度回顾的十二个问题：从合作数据、关键人变化到下一年的共同目标.pdf',
    'Twelve questions for the annual review with a key account, from the figures and the people to the goals for next year.pdf',
    3,
  ],
  ['质量问题 8D 报告范例.docx', 'An 8D report by example.docx', 2],
  ['快速换型改善前后对比.pptx', 'Quick changeover, before and after.pptx', 5],
  ['标准作业指导书编写要点.pdf', 'Writing work instructions.pdf', 3],
  ['供应商评估打分表.xlsx', 'Supplier scorecard.xlsx', 4],
  ['用户访谈提纲.docx', 'Interview guide.docx', 2],
  ['数据看板指标口径说明.pdf', 'What our dashboards count.pdf', 3],
  ['班前会三分钟示范.mp4', 'Three minutes before the shift.mp4', 0],
  ['播客：第一次带团队.mp3', 'Podcast: leading your first team.mp3', 1],
  ['新任经理百日计划表.xlsx', 'A plan for new managers.xlsx', 4],
  ['绩效面谈话术卡.pdf', 'Talking about performance.pdf', 3],
  ['合同审批流程说明.pptx', 'How contracts are approved.pptx', 5],
  ['财务报表速读笔记.pdf', 'Reading financial reports.pdf', 3],
  ['谈判准备清单.docx', 'Before you negotiate.docx', 2],
  ['渠道政策问答（2026 年第一季度）.pdf', 'Channel policy, Q1 2026.pdf', 3],
  ['售后支持知识树.xlsx', 'After-sales knowledge tree.xlsx', 4],
  ['演讲结构模板.pptx', 'Structure of a talk.pptx', 5],
  ['时间管理工作表.xlsx', 'Time planner.xlsx', 4],
  ['应急疏散演练实录.mp4', 'Evacuation drill.mp4', 0],
  ['消防器材使用图解.pdf', 'Using fire extinguishers.pdf', 3],
  ['钓鱼邮件识别指南.pdf', 'Spotting phishing mail.pdf', 3],
  ['电子书：安全生产法规汇编.epub', 'E-book: Safety at Work.epub', 6, { integral: 5 }],
  ['远程协作礼仪.docx', 'Working together remotely.docx', 2],
  ['复盘画布.pptx', 'Review canvas.pptx', 5],
  ['内训师授课技巧.mp3', 'Tips for trainers.mp3', 1],
  ['设备点检记录示例.xlsx', 'A machine checklist.xlsx', 4],
  ['招聘面试评分指引.pdf', 'Scoring interviews.pdf', 3],
  ['待审核：季度路线图草案.pdf', 'In review: draft of our roadmap.pdf', 3, { auditStatus: 0 }],
  ['未通过：旧版报价单.xlsx', 'Refused: an old price list.xlsx', 4, { auditStatus: 2 }],
]

const DAY = 86_400_000
const uploaders = createMembers().slice(3, 23)

export const knowledge: KnowledgeItem[] = drafts.map(([name, foreign, type, own], place) => {
  say(name, foreign)
  // With twenty uploaders, steps of 7 reach each of them once before one returns: places 0, 1, 2,
  // 3 take 0, 7, 14, 1.
  const { id, fullName } = uploaders[(place * 7) % uploaders.length]!
  const rated = [8.7, 0, 9.2, 7.5, 0, 10, 6.3][place % 7]!
  // Each document is three days older than the one before. The lower bounds keep figures from
  // going negative: at place 12, 486 - 492 is -6, so downloads become 12, while views are still
  // 66. At place 20 the spread of false adds no fields at all. The draft's own values come last
  // and win, as with auditStatus 0 or a package as resourceId.
  return {
    id: `knowledge-${place + 1}`,
    name,
    type,
    resourceId: `knowledge-${place + 1}.${extensions[type]}`,
    uploadMember: { id, fullName },
    auditStatus: 1,
    categoryId: categoryOf(place + 1) ?? 'library-3',
    createTime: Date.UTC(2026, 0, 8) - place * 3 * DAY,
    // A document that nobody has opened has no figures.
    ...(place !== 20 && {
      downloadMemberCount: Math.max(486 - place * 41, place),
      browseCount: Math.max(2310 - place * 187, 40 + place),
      avgScore: rated,
    }),
    ...own,
  }
})
