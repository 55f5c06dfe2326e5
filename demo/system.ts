/*
 * Answers what the app asks about the organisation: settings, rules, topics, advertisements, texts
 * for sharing, the site's address and applications to the party school. createState sets up what
 * the handlers later read from ask.state.system. Its rules reach beyond these routes, since the
 * counting of study takes its thresholds from the same map. Handlers under member read ask.member,
 * while the open ones don't count on having one.
 */
import { checkCaptcha, drawCaptcha, isOurCompany } from './account'
import { type Ask, type Route, Refusal, member, open, paged, without } from './kernel/kernel'
import { type Member, eastBranch, group } from './company/members'
import { cover, logo, poster } from './company/pictures'
import { refusal, required } from './kernel/refusals'

export interface Topic {
  id: string
  name: string
  typeId: string
  attachmentIdPath: string
  watchedCount: number
  /** 0: made by a member, and not sorted yet. */
  group: number
}

export interface SystemState {
  /** Values of the organisation's rules; an organisation's own ones stand under "id KEY". */
  rules: Map<string, unknown>
  /**
   * Subject lists also read these, to turn a topic type into the topics that belong to it.
   */
  topics: Topic[]
  announcements: { id: string; title: string; content: string; createTime: number }[]
  /**
   * Whole request bodies, in the order in which they arrived.
   */
  partySchool: Record<string, string>[]
}

/**
 * Keyed by the id that get-by-type makes from the type. Type 2 has no picture here, so its image
 * list comes back empty.
 */
const advertisements: Record<string, string> = {
  'advertisement-1': poster('每天进步一点点', '青澜学院陪你成长'),
  'advertisement-3': poster('青澜学院', ''),
}

/**
 * The order counts: createState gives the first type to the first seven topics and the second to
 * the rest.
 */
const topicTypes = [
  { id: 'topic-type-work', name: '岗位能力' },
  { id: 'topic-type-life', name: '成长与生活' },
]

/**
 * A topic's id and type follow from its place, so a new one belongs at the end. "as const" keeps
 * the scene names and variants as literal types for cover.
 */
const topicNames = [
  ['项目管理', 'target', 1],
  ['客户服务', 'microphone', 1],
  ['精益生产', 'gears', 1],
  ['数据分析', 'chart', 1],
  ['领导力', 'mountain', 2],
  ['安全生产', 'shield', 1],
  ['产品设计', 'bulb', 2],
  ['新人成长', 'rocket', 1],
  ['商务沟通', 'talk', 2],
  ['人工智能', 'laptop', 1],
  ['健康生活', 'plant', 1],
  ['读书会', 'books', 1],
] as const

/**
 * A value may be a text or an object: rule sends texts as they stand and the rest as JSON.
 * isLongEnough reads the two COURSE rules as objects of numbers: for a recording of 60 seconds, 80
 * and 90 ask for 48 seconds of study and position 54, and where no length is known 10 seconds are
 * enough. Topics lose 93 views a place, which leaves the last one 1286 - 11 * 93 = 263.
 */
export const createState = (): SystemState => ({
  rules: new Map<string, unknown>([
    [
      'APP_CONFIG_MSG',
      {
        logo: '1',
        logoPath: logo,
        msgOne: '体验账号 learner　密码 Learner-2026',
        msgTwo: '青澜学院 · 让每一次学习都有回响',
        msgThree: '学习服务热线 400-820-2026',
      },
    ],
    ['PERSONAL_CENTER_MENU', []],
    ['STUDY_BILL_SKIN', { skin: 1 }],
    ['STUDY_BILL_LOGO', { logoPath: logo }],
    ['SETTING_LANGUAGE', { languageGroup: '1,2' }],
    [
      'PREVENT_SCREENSHOT_CONFIG',
      {
        enablePrevent: '0',
        appscreen: '0',
        watermarkState: '0',
        watermarkText: '',
        vedioMethod: '',
      },
    ],
    [
      'REWARD_RULE_CONFIG',
      {
        rewardText: '感谢分享',
        reward1: 5,
        reward2: 10,
        reward3: 20,
        rewardCustom: 1,
        askSwitch: '1',
      },
    ],
    ['SHARE_CONFIG', { switchOpen: 1 }],
    ['APP_HEADER_CONFIG', '0'],
    [
      'COURSE_COMPLETE_RULE',
      { VIDEO_PALY_THRESHOLD: 80, VIDEO_PROCESS_THRESHOLD: 90, TIME_PLAY: '1' },
    ],
    ['COURSE_STUDY_TIME_STATISTICS_RULE', { courseCompletionRules: 10 }],
    ['PSW_FORCE_UPDATE', { PSW_FORCE_UPDATE: 0, PSW_CHECK: 1 }],
    ['LIVE_BROADCASE', { open: true, allLecturer: true }],
    ['DEFAULT_HOME_PAGE_CONFIGURATION', '0'],
  ]),
  topics: topicNames.map(([name, scene, variant], place) => ({
    id: `topic-${place + 1}`,
    name,
    typeId: topicTypes[place < 7 ? 0 : 1]!.id,
    attachmentIdPath: cover(scene, variant),
    watchedCount: 1286 - place * 93,
    group: place === 11 ? 0 : 1,
  })),
  announcements: [],
  partySchool: [],
})

/**
 * Takes a member's password, lock and initial password out of what is sent; other fields go along,
 * so a new private one has to be named here too.
 */
export const currentUser = (who: Member) => without(who, 'password', 'locked', 'initialPassword')

/** Visitors are welcome, but whoever brings a token has to bring a good one. */
function setting({ token, member: who, state }: Ask) {
  const common = {
    websiteTitle: '青澜学院',
    organization: group,
    resourceConfigs: [{ id: 'default', name: '默认资源', path: '' }],
    cdnPreviewAddress: state.control.delivery.from ?? '',
  }
  // Without a token the answer simply lacks currentUser; that isn't an error.
  if (!token) return common
  // A token that leads to no member is refused with the code that ended its session, if one was
  // noted, and otherwise with 90130.
  if (!who)
    throw new Refusal(state.account.sessions.get(token)?.endedBy ?? 90130, 'no session', 401)
  return { currentUser: currentUser(who), ...common }
}

function rule({ state }: Ask, key: string, organizationId: string) {
  const { rules } = state.system
  // The organisation's own value goes before the common one.
  const value = rules.get(`${organizationId} ${key}`) ?? rules.get(key)
  // A rule that nobody set is noted in state.unknown but still answered, so the caller gets no
  // refusal.
  if (value === undefined) state.unknown.push(`rule ${key}`)
  // Any organisation other than the east branch goes by the group's name, even an id that nobody
  // knows.
  const { name } = organizationId === eastBranch.id ? eastBranch : group
  return {
    key,
    value: typeof value === 'string' ? value : JSON.stringify(value ?? ''),
    companyName: name,
    organizationId,
  }
}

/**
 * The captcha is checked before the application is stored, so a check that throws leaves nothing
 * behind.
 */
function applyForPartySchool(ask: Ask) {
  const form = required(ask.body, 'name', 'company', 'duty', 'phone', 'captcha')
  checkCaptcha(ask, ask.body.rid, form.captcha)
  ask.state.system.partySchool.push(ask.body)
  return {}
}

const api = '/api/v1'

/**
 * The two rule routes differ in whose rule they give: the open one goes by the query's
 * organizationId, or by the group when that is absent or empty, the other by the root organisation
 * of the member.
 */
export const routes: Route[] = [
  open('GET', `${api}/system/custom-config/front`, () => []),
  open('GET', `${api}/system/setting`, setting),
  open('GET', `${api}/system/rule-config/getkey`, (ask) =>
    rule(ask, required(ask.query, 'key').key, ask.query.organizationId || group.id),
  ),
  member('GET', `${api}/system/rule-config/key`, (ask) =>
    rule(ask, required(ask.query, 'key').key, ask.member.rootOrganization.id),
  ),

  open('GET', `${api}/system/advertisement-config/get-by-type`, ({ query }) => ({
    id: `advertisement-${query.type}`,
    type: Number(query.type),
  })),
  open('GET', `${api}/system/advertisement-config-image`, ({ query }) => {
    const imagePath = advertisements[query.advertisementConfigId ?? '']
    return imagePath ? [{ id: `image-${query.advertisementConfigId}`, imagePath }] : []
  }),

  open('GET', `${api}/cloud-center/company/site-address`, ({ query, origin }) => {
    // An absent name is refused in the same way as one that isn't ours.
    if (!query.companyName || !isOurCompany(query.companyName)) throw refusal('companyUnknown')
    // Whichever accepted name was typed, the answer names the group.
    return { address: origin, companyName: group.name, companyId: group.id }
  }),

  open('GET', `${api}/system/topic-type/front`, () => topicTypes),
  open('GET', `${api}/system/topic/select-front`, ({ query, state }) =>
    paged(
      state.system.topics.filter(({ typeId }) => !query.typeId || typeId === query.typeId),
      query,
    ),
  ),
  open('GET', `${api}/system/topic/ids`, ({ query, state }) => {
    // Without ids the split gives one empty text, which matches no topic, so the answer is an
    // empty list.
    const ids = (query.ids ?? '').split(',')
    return state.system.topics.filter(({ id }) => ids.includes(id))
  }),

  open('GET', `${api}/system/operation/share/getByCode`, () => [
    { code: 'weibo', content: '我正在青澜学院学习，快来一起进步！' },
    { code: 'weixin', content: '青澜学院：随时随地，学有所获' },
  ]),
  // Whoever isn't a lecturer gets an empty answer.
  member('GET', `${api}/training/lecturer/is-lecture-me`, ({ member: who }) =>
    who.id === 'member-1' ? { id: 'lecturer-1' } : undefined,
  ),

  open('GET', `${api}/system/partyschool/captcha`, drawCaptcha),
  open('POST', `${api}/system/partyschool/send`, applyForPartySchool),

  open('GET', '/app/app-config.json', ({ origin }) => ({
    iosversion: '1.0.0',
    androidversion: '1.0.0',
    forceFlag: 'false',
    content: '',
    iosaddrs: `${origin}/app/wechat/`,
    androidaddrs: `${origin}/app/wechat/`,
    guestFlag: 'false',
  })),
]
