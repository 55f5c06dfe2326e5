/** Subject 4 is a game: twelve levels, five of them passed by the learner, and extras in one chapter. */
type Item = [
  sectionType: number,
  name: string,
  resourceId: string,
  own?: { required?: number; url?: string },
]

/**
 * Marks an item as no level; it stands as the fourth element, where a web page has its url.
 */
const extra = { required: 0 }

/**
 * Each pair is a chapter's name and its items in playing order.
 */
export const levels: [string, Item[]][] = [
  [
    '看见隐患',
    [
      [1, '安全色与安全标志', 'm1_handbook.pdf'],
      [10, '安全生产警示教育', 'course-5'],
      [2, '车间里的十处隐患', 'm3_photo.jpg'],
      [5, '老班长的提醒', 'm4_podcast.mp3'],
    ],
  ],
  [
    '动手防护',
    [
      [1, '劳动防护用品怎么选', 'm5_handbook.pdf'],
      [1, '上锁挂牌六步法', 'm6_handbook.pdf'],
      [6, '灭火器实操示范', 'm7_lesson-sd.mp4'],
      [3, '应急通道在线演练', 'page-m8', { url: '{origin}/demo/lesson?page=1' }],
      [2, '延伸：世界各国的安全标志', 'm8a_square.jpg', extra],
      [5, '延伸：一次化险为夷的经历', 'm8b_podcast.mp3', extra],
      [1, '延伸：家庭用电安全', 'm8c_handbook.pdf', extra],
      [6, '延伸：地震时躲在哪里', 'm8d_lesson-sd.mp4', extra],
    ],
  ],
  [
    '守护同伴',
    [
      [1, '班前会怎么开才有效', 'm9_handbook.pdf'],
      [6, '心肺复苏与自动除颤器', 'm10_lesson-sd.mp4'],
      [12, '说说你身边的安全榜样', 'survey-1'],
      [9, '安全月知识大闯关', 'exam-course'],
    ],
  ],
]

/**
 * Takes the first five items across chapters: all four of the first and "m5_handbook.pdf" of the
 * second. Extras are not filtered out, so one placed among these five would count as a passed
 * level.
 */
export const passedLevels = levels
  .flatMap(([, items]) => items)
  .slice(0, 5)
  .map(([, , resourceId]) => resourceId)
