/*
 * Builds the homework tasks once, when the module loads. Each entry of `drafts` holds what sets
 * its task apart, and the map at the end lays that over shared defaults for the description, dates
 * and the rest. The dates are counted from one fixed moment, so they don't move while the process
 * runs.
 */
import { courses } from '../company/catalogue'
import { fromOffice } from '../company/pasted'
import { say } from '../english'

export interface Task {
  id: string
  name: string
  coverPath: string
  description: string
  attachments: { id: string; name: string }[]
  startTime: number | null
  endTime: number | null
  /** 1 course, 2 subject; nothing for the task of a training class. */
  businessType?: 1 | 2
}

const DAY = 86_400_000
/**
 * Nine in the morning, local time, of the day on which the module loads.
 */
const today = new Date().setHours(9, 0, 0, 0)

/**
 * The defaults stand wherever `own` says nothing.
 */
type Draft = [id: string, name: string, foreign: string, own?: Partial<Task>]

const files = [
  { id: 'handbook.pdf', name: '写作要求.pdf' },
  { id: 'podcast.mp3', name: '优秀作业点评.mp3' },
  { id: 'lesson-sd.mp4', name: '讲解视频.mp4' },
  { id: 'photo.jpg', name: '现场照片.jpg' },
  { id: 'knowledge-4.docx', name: '作业模板.docx' },
  { id: 'material.zip', name: '参考资料.zip' },
]

const instructions = [
  say(
    '写下你接手团队后的三个目标，不少于三百字。',
    'Write down three aims for the team that you take over, in 300 words or more.',
  ),
  say(
    '每个目标写清楚：为什么重要、第一步做什么、怎样算完成。',
    'For each aim: why it matters, the first step, and when it is reached.',
  ),
  say(
    '可以附上照片或图表。提交后由讲师评审，评审之前都可以修改。',
    'Photos and charts are welcome. A lecturer reviews it; until then you can change it.',
  ),
]

/**
 * `createWorks` looks tasks up by some of these ids and throws where one is gone, so change them
 * in both places.
 */
const drafts: Draft[] = [
  [
    'task-1',
    '我的九十天计划',
    'My ninety-day plan',
    {
      attachments: files,
      description: `<h3>写什么</h3>${instructions.map((line) => `<p>${line}</p>`).join('')}<p><img src="/files/team-1.jpg"></p><h3>怎样评分</h3><p>目标具体占四成，步骤可行占四成，表达清楚占两成。</p>`,
    },
  ],
  ['task-pending', '一次成功的客户拜访', 'A visit that went well', { businessType: 1 }],
  ['task-passed', '团队例会改进方案', 'Better team meetings', { businessType: 2 }],
  ['task-unscored', '读书笔记：把复杂的事说简单', 'Reading notes: Simply Said'],
  [
    'task-returned',
    '产线换型改善提案',
    'Faster changeovers',
    { businessType: 1, description: fromOffice },
  ],
  [
    'task-soon',
    '结业答辩提纲',
    'Outline of the final talk',
    { startTime: today + 5 * DAY, endTime: today + 20 * DAY },
  ],
  [
    'task-over',
    '安全隐患随手拍',
    'Snap a hazard',
    { startTime: today - 40 * DAY, endTime: today - 3 * DAY },
  ],
  ['task-class', '试讲视频脚本', 'Script of a trial lesson'],
]

/**
 * `own` is spread last, so that it wins: `task-pending` ends up with `businessType` 1 instead of
 * 2. For `task-class` the condition is false, and spreading false adds no field. Covers count on
 * from place 5 of `courses` and wrap round at its end; an empty list would throw here.
 */
export const tasks: Task[] = drafts.map(([id, name, foreign, own], place) => {
  say(name, foreign)
  return {
    id,
    name,
    coverPath: courses[(place + 5) % courses.length]!.coverPath,
    description: instructions.map((line) => `<p>${line}</p>`).join(''),
    attachments: [],
    startTime: today - 20 * DAY,
    endTime: today + 10 * DAY,
    ...(id !== 'task-class' && { businessType: 2 as const }),
    ...own,
  }
})
