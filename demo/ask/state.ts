/*
 * Builds the community's starting data in memory, with times relative to a single `now`. `written`
 * fills the fields that posts and discussions share and `post` adds the rest; new entries made at
 * run time use both too. `createState` generates the posts, lays `peculiar` over them by id and
 * only then derives discussions, which depend on the final author and audit status. Ids and many
 * authors follow from positions in lists, so reordering the texts moves the special cases to other
 * posts.
 */
import { courses, questions } from '../company/catalogue'
import { cover } from '../company/pictures'
import { articleTexts, questionTexts, remarkTexts, replyTexts } from './texts'

/**
 * These values reach the client as `type` and `businessType`. The topic counts in shown.ts compare
 * with a literal 1, so renumbering has to cover that too.
 */
export const QUESTION = 1
export const ARTICLE = 2
export const SHARE = 3
export const DISCUSSION = 4

interface Written {
  id: string
  memberId: string
  /**
   * Milliseconds since the epoch; `newestFirst` and the `HOUR` offsets rely on that.
   */
  createTime: number
  lastModifyTime: number
  /** Markup, and its words. */
  content: string
  text: string
  /** 0 waits, 1 published, 2 refused. */
  auditStatus: number
  /**
   * Empty means no note, and the reader then gets null for `audit`.
   */
  auditNote: string
  /**
   * While this is set on a post, `change` in writing.ts refuses to edit it.
   */
  isAccused: boolean
  essenceStatus: number
  topStatus: number
  img: string
  /** Praises of members who have left. */
  oldPraises: number
}

export interface Post extends Written {
  type: number
  title: string
  /**
   * Ids such as 'topic-8'. Through `managers` they also settle who may manage the post and its
   * discussions.
   */
  topics: string[]
  /** 1: closed. */
  status: number
  browseNum: number
  video: string
  videoCover: string
  /**
   * Here `type` describes the shared object and is separate from the post types: a shared course
   * has 1, although QUESTION is 1 as well.
   */
  shared: { id: string; title: string; type: number } | undefined
  attachments: { id: string; name: string }[]
  /** Only for those who have subscribed to its author. */
  isGated: boolean
}

/** Of a post; with `parentId` a reply to another one. */
export interface Discussion extends Written {
  postId: string
  /**
   * An empty string at the top level, never undefined; lookups depend on its being falsy.
   */
  parentId: string
  /**
   * Empty when a reply addresses nobody in particular. A new top-level discussion gets the author
   * of its post.
   */
  toMemberId: string
}

export interface Expert {
  id: string
  memberId: string
  introduce: string
  topics: string[]
  /** Points; 0: no subscription. */
  price: number
  isFrozen: boolean
}

/**
 * `praiseOf` looks a praise up by member and object, so one record for each such pair is enough.
 */
export interface Praise {
  id: string
  memberId: string
  objectId: string
  objectType: number
}

export interface AskState {
  /**
   * Raised before use, so 5000 makes the next id end in 5001. Posts, discussions and replies share
   * it and `recommended` in topics.ts advances it too, so gaps between ids are normal.
   */
  lastId: number
  posts: Post[]
  discussions: Discussion[]
  praises: Praise[]
  experts: Expert[]
  /**
   * `expertId` is the id of the expert record, such as 'expert-20', not of the member behind it.
   */
  subscriptions: { memberId: string; expertId: string }[]
  /**
   * Several members may report the same post, as three do with question-12 below.
   */
  accusations: {
    id: string
    memberId: string
    businessId: string
    businessType: number
    type: string
    accuseNote: string
    createTime: number
  }[]
  /** Fields that experts want to name from now on. */
  topicChanges: { memberId: string; topics: string[] }[]
  /** Of managers, by the id of the review. */
  decisions: { id: string; auditStatus: number; auditNote: string; message: string }[]
  /** Who manages which topic. */
  managers: [memberId: string, topicId: string][]
}

const HOUR = 3_600_000

/**
 * An empty text gives empty content, not an empty paragraph. The ampersand must be replaced before
 * the less-than sign: the other way round, the ampersand of the new entity would be escaped again
 * and readers would see the entity itself. Entries start as published, so whoever needs an audit
 * has to override `auditStatus`.
 */
export const written = (
  id: string,
  memberId: string,
  text: string,
  createTime: number,
): Written => ({
  id,
  memberId,
  createTime,
  lastModifyTime: createTime,
  content: text && `<p>${text.replaceAll('&', '&amp;').replaceAll('<', '&lt;')}</p>`,
  text,
  auditStatus: 1,
  auditNote: '',
  isAccused: false,
  essenceStatus: 0,
  topStatus: 0,
  img: '',
  oldPraises: 0,
})

/**
 * `more` is spread last and so overrides the defaults as well as anything in `base`, such as `img`
 * or `oldPraises`.
 */
export const post = (
  base: Written,
  more: Pick<Post, 'type' | 'title' | 'topics'> & Partial<Post>,
): Post => ({
  ...base,
  status: 0,
  browseNum: 0,
  video: '',
  videoCover: '',
  shared: undefined,
  attachments: [],
  isGated: false,
  ...more,
})

/** Neither the newcomer nor the locked member. */
const writers = [4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 17, 18, 19, 20, 22, 23, 24]
/**
 * The remainder wraps round the 19 numbers: place 0 and place 19 both give member-4.
 */
const writer = (place: number) => `member-${writers[place % writers.length]}`

function createPosts(now: number): Post[] {
  const known = questions.map(({ title }) => title)
  // Catalogue titles come first, then those that only `questionTexts` has, so a title in both
  // sources appears once. The position becomes the number in the id, which `peculiar`, the praises
  // and the accusations refer to.
  const titles = [...known, ...Object.keys(questionTexts).filter((one) => !known.includes(one))]
  // The place settles nearly everything. Place 3 becomes question-4, 23 hours old, with topic-4,
  // topic-9 and topic-8, 857 views and 15 old praises. From place 10 on the first topic is
  // topic-1.
  const asked = titles.map((title, place) =>
    post(
      written(
        `question-${place + 1}`,
        writer(place),
        questionTexts[title] ?? '',
        now - (place * 7 + 2) * HOUR,
      ),
      {
        type: QUESTION,
        title,
        topics: [
          place > 9 ? 'topic-1' : `topic-${(place % 12) + 1}`,
          ...(place % 3 ? [] : ['topic-9', 'topic-8']),
        ],
        browseNum: 980 - place * 41,
        oldPraises: (place * 5) % 31,
      },
    ),
  )
  const articles = articleTexts.map(({ title, paragraphs, topics, by, scene }, place) => {
    const base = written(
      `article-${place + 1}`,
      `member-${by}`,
      paragraphs.join(' '),
      now - (place * 9 + 4) * HOUR,
    )
    // `written` would make one paragraph of the joined text, so the content is replaced with one
    // element for each paragraph. These go in as they stand, while `text` keeps the plain words.
    return post(
      { ...base, content: paragraphs.map((one) => `<p>${one}</p>`).join('') },
      {
        type: ARTICLE,
        title,
        topics: topics.map((number) => `topic-${number}`),
        img: scene ? cover(scene) : '',
        browseNum: 1460 - place * 97,
        oldPraises: 64 - place * 5,
      },
    )
  })
  // The numbers are positions in `courses`, which therefore needs at least 13 entries. The two
  // lists of texts run parallel to them, so another course needs a line in both.
  const shares = [0, 3, 7, 10, 12].map((course, place) =>
    post(
      written(
        `share-${place + 1}`,
        writer(place + 4),
        [
          '学完当天就能用，推荐给新同事。',
          '第二章的练习一定要自己做一遍。',
          '',
          '讲得比书清楚。',
          '部门里人手一份。',
        ][place]!,
        now - (place * 13 + 6) * HOUR,
      ),
      {
        type: SHARE,
        title: [
          '入职第一周就看它',
          '报表不再求人',
          'AI 办公，从这门课开始',
          '谈判课的三个关键词',
          '结构化表达真的可以练',
        ][place]!,
        topics: ['topic-8'],
        img: courses[course]!.coverPath,
        shared: { id: courses[course]!.id, title: courses[course]!.name, type: 1 },
      },
    ),
  )
  // Kept out of the map because it shares a document, not a course.
  shares.push(
    post(written('share-6', writer(2), '制度更新以后的版本，存一份。', now - 31 * HOUR), {
      type: SHARE,
      title: '员工手册 2026 版',
      topics: ['topic-8'],
      shared: { id: 'knowledge-1', title: '员工手册', type: 3 },
    }),
  )
  return [...asked, ...articles, ...shares]
}

/** What makes single posts special. */
const peculiar: Record<string, Partial<Post>> = {
  'question-1': { essenceStatus: 1 },
  'question-2': { memberId: 'member-1' },
  'question-6': { memberId: 'member-1' },
  'question-4': { status: 1 },
  'question-7': { isAccused: true },
  'question-8': { isAccused: true },
  'question-9': {
    memberId: 'member-1',
    auditStatus: 2,
    auditNote: '认证材料请咨询学习发展部，社区里只保留经验交流。',
  },
  'question-18': { memberId: 'member-1', auditStatus: 0 },
  'question-19': { memberId: 'member-2', auditStatus: 0 },
  'question-17': {
    content:
      '<p>先道歉，还是先给新的日期？</p><img src="/files/plant-1.jpg" onerror="document.title=1"><iframe src="https://ads.example.com"></iframe><a href="javascript:alert(1)">点这里</a>',
  },
  'article-1': { essenceStatus: 1 },
  'article-4': { video: 'files/lesson-sd.mp4', videoCover: cover('shield', 2) },
  'article-5': { attachments: [{ id: 'handbook.pdf', name: '会议纪要提示词清单.pdf' }] },
  'article-7': { attachments: [{ id: 'handbook.pdf', name: 'review-template.pdf' }] },
  'article-8': { isGated: true },
}

/**
 * In order: member number, introduction, topic numbers, price and whether frozen. The entry for 20
 * becomes 'expert-20' of 'member-20' with topic-6 and topic-3, free of charge; only 16 is frozen.
 */
const specials: [number, string, number[], number, boolean?][] = [
  [
    4,
    'I turn research into decisions. Fifteen years of product design in four countries, most of them spent on saying no kindly.',
    [7, 9],
    20,
  ],
  [
    20,
    '十八年现场安全管理，注册安全工程师。相信每一次事故之前都有人看见过征兆，我的工作是让他愿意说出来。这些年跑遍了集团的十一个基地，把班前会从念文件变成了讲故事。',
    [6, 3],
    0,
  ],
  [6, '培训发展经理，陪伴过 400 多位新任经理。', [5, 1], 0],
  [13, '设备维护班长，二十年没有换过岗位。', [1], 0],
  [15, '解决方案顾问。', [6, 3], 0],
  [21, '江楠，技术支持工程师。', [4], 9999],
  [8, '精益黑带，换型、点检、看板。', [1, 3], 0],
  [10, '区域销售经理。', [1, 2], 0],
  [12, '让数据说人话。', [1, 4], 0],
  [16, '税务主管。', [1], 0, true],
  [23, '架构师，写代码，也写提示词。', [10], 0],
]

function createDiscussions(posts: Post[]): Discussion[] {
  const found: Discussion[] = []
  for (const [place, one] of posts.entries()) {
    // A skipped post still uses up its place, so the pattern for later posts doesn't shift.
    if (one.auditStatus !== 1) continue
    // The first is a long discussion, and some wait for their first one.
    const count = place === 0 ? 24 : place % 5 === 2 ? 0 : (place * 3) % 6
    // Apart from the first post, the count works out as 3 for odd places and 0 for even ones; odd
    // places such as 7 and 17 get 0 as well.
    for (let at = 0; at < count; at++) {
      const id = `discuss-${one.id}-${at + 1}`
      // Steps of 0.07 hours are a little over four minutes. The 24th discussion falls 1.68 hours
      // after the first post, which is two hours old, so it isn't dated in the future.
      const time = one.createTime + (at + 1) * 0.07 * HOUR
      // The third discussion under an early post goes to member-1, who thus has some of their own
      // from the start.
      const memberId = at === 2 && place < 6 ? 'member-1' : writer(place + at + 3)
      found.push({
        ...written(id, memberId, remarkTexts[(place + at) % remarkTexts.length]!, time),
        essenceStatus: place === 0 && at === 1 ? 1 : 0,
        topStatus: place === 0 && at === 0 ? 1 : 0,
        oldPraises: (at * 7 + place) % 13,
        postId: one.id,
        parentId: '',
        toMemberId: one.memberId,
      })
      // The very first discussion gets 14 replies, the others between 0 and 2.
      const replies = place === 0 && at === 0 ? 14 : (at + place) % 3
      for (let reply = 0; reply < replies; reply++) {
        // Where `toMemberId` is set, it names the writer of the reply just before: an offset of 6
        // here equals the 7 above for `reply - 1`.
        found.push({
          ...written(
            `reply-${one.id}-${at + 1}-${reply + 1}`,
            writer(place + at + reply + 7),
            replyTexts[(at + reply) % replyTexts.length]!,
            time + (reply + 1) * 60_000,
          ),
          postId: one.id,
          parentId: id,
          toMemberId: reply % 3 === 1 ? writer(place + at + reply + 6) : '',
        })
      }
    }
  }
  return found
}

/**
 * `createState` adds this after the discussions are derived, so it starts without any.
 */
const createOwnArticle = (now: number): Post =>
  post(
    written(
      'article-own',
      'member-1',
      '每天下班前写三行：今天和谁谈了什么，答应了什么，什么时候兑现。三个月以后，客户说我从来不忘事。',
      now - 90 * HOUR,
    ),
    { type: ARTICLE, title: '三行日记，救了我的客户关系', topics: ['topic-2'], browseNum: 212 },
  )

/** What managers have to decide, beside the posts that are peculiar so. */
function createWaiting(now: number): { posts: Post[]; discussions: Discussion[] } {
  const article = written(
    'article-waiting',
    'member-20',
    '加微信入群领取完整版检查表。文中整理了雨季施工前要看的十二处：临边、基坑、配电箱、脚手架，每一处都附了照片和判断标准。',
    now - 3 * HOUR,
  )
  const remark = written(
    'discuss-waiting',
    'member-13',
    '我们班组用的是另一种办法，想看的加微信，我把表格发给你。',
    now - HOUR,
  )
  // `written` marks both as published, so the 0 for waiting has to be set here, after the spread.
  // `writer(12)` is the author of question-13, because places count from 0.
  return {
    posts: [
      post(
        { ...article, auditStatus: 0, img: cover('shield', 1) },
        { type: ARTICLE, title: '雨季施工前的十二处检查', topics: ['topic-6'] },
      ),
    ],
    discussions: [
      {
        ...remark,
        auditStatus: 0,
        postId: 'question-13',
        parentId: '',
        toMemberId: writer(12),
      },
    ],
  }
}

export function createState(): AskState {
  const now = Date.now()
  const waiting = createWaiting(now)
  // `peculiar` comes last in the spread and so wins; an id without an entry spreads undefined,
  // which adds nothing. This must happen before `createDiscussions`, which skips unpublished posts
  // and addresses the author it finds.
  const posts = createPosts(now).map((one) => ({ ...one, ...peculiar[one.id] }))
  return {
    lastId: 5000,
    posts: [...posts, createOwnArticle(now), ...waiting.posts],
    discussions: [...createDiscussions(posts), ...waiting.discussions],
    praises: ['question-1', 'article-2'].map((objectId, place) => ({
      id: `praise-${place + 1}`,
      memberId: 'member-1',
      objectId,
      objectType: place + 1,
    })),
    experts: specials.map(([number, introduce, topics, price, isFrozen = false]) => ({
      id: `expert-${number}`,
      memberId: `member-${number}`,
      introduce,
      topics: topics.map((topic) => `topic-${topic}`),
      price,
      isFrozen,
    })),
    subscriptions: [{ memberId: 'member-1', expertId: 'expert-20' }],
    topicChanges: [],
    decisions: [11, 12, 14, 15, 16, 20, 21, 22, 23, 24].map((number) => ({
      id: `review-question-${number}`,
      auditStatus: 1,
      auditNote: '',
      message: '',
    })),
    accusations: (
      [
        ['question-7', 9, '3', '重复发布'],
        ['question-8', 9, '3', '重复发布'],
        ['question-12', 9, '2', '第二段的数字和制度对不上，容易误导新同事。'],
        ['question-12', 5, '3', ''],
        ['question-12', 17, '4', '发错了话题。'],
        ['question-15', 11, '2', '制度已经更新，这里还是旧说法。'],
      ] as const
    ).map(([businessId, number, type, accuseNote], place) => ({
      id: `accusation-${place + 1}`,
      memberId: `member-${number}`,
      businessId,
      businessType: QUESTION,
      type,
      accuseNote,
      createTime: now - (place + 1) * HOUR,
    })),
    managers: [
      ['member-1', 'topic-1'],
      ['member-1', 'topic-2'],
      ['member-1', 'topic-6'],
      ['member-1', 'topic-10'],
      ['member-6', 'topic-1'],
      ['member-6', 'topic-6'],
    ],
  }
}

/** For long feeds: so many questions more, older than all others. */
export function addOldPosts({ posts }: AskState, count: number): void {
  // Measured once, before the loop adds posts; each further one is an hour older than the one
  // before. The list must not be empty, as the minimum of nothing is Infinity.
  const oldest = Math.min(...posts.map(({ createTime }) => createTime))
  // Numbering begins at 1 on each call, so ids stay unique only with one call for each state.
  for (let place = 0; place < count; place++) {
    const base = written(`old-${place + 1}`, writer(place), '旧帖归档。', oldest - place * HOUR)
    posts.push(post(base, { type: QUESTION, title: `往期问答 ${place + 1}`, topics: ['topic-9'] }))
  }
}
