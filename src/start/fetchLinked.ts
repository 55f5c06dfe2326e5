interface Linked {
  files: string[]
  /** By the beginning of their address, the places of their files. */
  screens: [address: string, files: number[]][]
}

/** The first questions of screens that links open; "*" is the id behind the beginning of their address. */
const QUESTIONS: Record<string, string[]> = {
  '/study/course/detail/': [
    'system/setting',
    'course-study/course-info/ids?ids=*',
    'course-study/course-front/info/*',
    'system/rule-config/key?key=COURSE_COMPLETE_RULE',
    'system/rule-config/key?key=COURSE_STUDY_TIME_STATISTICS_RULE',
  ],
  '/activity/basic/exam/': ['system/setting', 'exam/exam/front/user-record/*'],
  '/classdetails/': [
    'system/setting',
    'training/student/class-info/admin/basic/*',
    'training/student/class-info/student-plus-check/*',
  ],
  '/activity/gensee/': ['system/setting', 'course-study/gensee-student/simple-detail/*'],
}

/**
 * A link names its screen at once: what that needs is on its way while the client starts. Returns what the
 * screen will ask.
 */
export function fetchLinked(): string[] {
  const content = document.querySelector<HTMLMetaElement>('meta[name="linked-files"]')?.content
  if (!content) return []
  const { files, screens } = JSON.parse(content) as Linked
  const path = window.location.hash.slice(1)
  const [address, places] = screens.find(([beginning]) => path.startsWith(beginning)) ?? []
  for (const place of places ?? []) {
    const isStyle = files[place]!.endsWith('css')
    const link = document.createElement('link')
    link.rel = isStyle ? 'preload' : 'modulepreload'
    if (isStyle) link.as = 'style'
    link.crossOrigin = ''
    // The start itself goes first.
    link.setAttribute('fetchpriority', 'low')
    link.href = `./${files[place]}`
    document.head.append(link)
  }
  const id = address && /^[\w-]+/.exec(path.slice(address.length))?.[0]
  return id ? (QUESTIONS[address] ?? []).map((question) => question.replace('*', id)) : []
}
