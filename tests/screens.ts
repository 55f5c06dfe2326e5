/*
 * Turns the path patterns of the client's route table into addresses that a test can open. The
 * patterns are read from the running router inside the page, and each becomes no address, one, or
 * several: left out, taken from a table of real objects, or filled in with a plain id. The same
 * router also serves to change screens without loading the page again. The client must already be
 * open in the page, since the router is found through the mounted app.
 */
import { readdirSync } from 'node:fs'
import type { JSHandle, Page } from '@playwright/test'
import type { App } from 'vue'
import type { Router } from 'vue-router'
import { expect } from './fixtures'

/** These lead on by themselves, or out of the client. */
const PASSING = new Set([
  '/',
  '/home',
  '/activity/gensee-share/:id',
  '/prestart',
  '/startAD',
  '/transfer',
  '/qrScan',
  // Without a sign-in by WeChat before it, it leads to the usual one.
  '/wechatLogin',
  // Without a sound it leads back.
  '/AudioSceen',
  // The address of a play, or of what became of it, leads to its game.
  '/gameQuestion/:gameId/:order/:type',
  '/gameFinish/:gameId/:type/:status',
])

/** Where a screen needs a real object to show; any other gets the id 1. */
const SHOWN: Record<string, string> = {
  '/integral-mall/noticeDetails/:id': '/integral-mall/noticeDetails/mall-notice-1',
  '/integral-mall/list/:id/:name': '/integral-mall/list/goods-category-1/办公好物',
  '/integral-mall/detail/:id': '/integral-mall/detail/goods-2',
  '/integral-mall/order/:id': '/integral-mall/order/goods-2',
  '/profile/setAddress/:type': '/profile/setAddress/address-1',
  '/order-details/:id': '/order-details/line-2-1',
  '/order-evaluation/:id/:orderId': '/order-evaluation/line-3-1/order-3',
  '/lottery/:type/:id': '/lottery/0/lottery-1',
  '/exchange/:id': '/exchange/draw-5',
  '/exchange-detail/:id': '/exchange-detail/draw-3',
  '/home/more/:type/:id': '/home/more/layout/m-picks',
  '/message/details/:id': '/message/details/notice-1',
  '/workDetails/:id/:taskId': '/workDetails/null/task-pending',
  '/workEdit/:taskId': '/workEdit/task-pending',
  '/score/:id': '/score/work-5',
  '/newDetails/:id': '/newDetails/article-1',
  '/articleTemplate/:id': '/articleTemplate/ad-digital',
  '/teacherList/:moduleConfigId': '/teacherList/m-lecturers',
  '/newAndHotList': '/newAndHotList?title=最新上线&orderBy=1&type=0',
  '/activity/basic/exam/:id': '/activity/basic/exam/exam-status-23',
  '/activity/exam/:type/:id': '/activity/exam/score-detail/exam-answers-1',
  '/activity/exam-markpaper/:id': '/activity/exam-markpaper/exam-mark-member-4-1',
  '/activity/apply/:examId/:signId': '/activity/apply/exam-form/0',
  '/activity/gensee/:id': '/activity/gensee/live-2',
  '/activity/genseeQN/:id': '/activity/genseeQN/live-1',
  '/activity/gensee/:type/:id': '/activity/gensee/create/0',
  '/study/subject/detail/:id': '/study/subject/detail/subject-1',
  '/study/subject/game/:id': '/study/subject/game/subject-4',
  '/study/subject/album': '/study/subject/album?id=subject-1',
  '/study/subject/download/:id/:name/:type':
    '/study/subject/download/handbook.pdf/handbook.pdf/pdf',
  '/subject': '/subject?id=handbook.pdf&name=handbook.pdf',
  '/profile/center/:id': '/profile/center/member-1',
  '/profile/lecturerEdit/:id': '/profile/lecturerEdit/lecturer-1',
  '/profile/list/:id': '/profile/list/class-6',
  '/profile/initiateVote/:type/:id': '/profile/initiateVote/create/class-6',
  '/profile/voteDetail/:type/:id': '/profile/voteDetail/result/lesson-vote-2',
  '/profile/subordinate/detail': '/profile/subordinate/detail?memberId=member-5',
  '/profile/myApproval/detail/:id':
    '/profile/myApproval/detail/approval-1?type=unApproved&businessId=course-11_1',
  '/profile/approvalList': '/profile/approvalList?ids=member-1,member-4',
  '/profile/manual/:id': '/profile/manual/handbook.pdf',
  '/pclogin': '/pclogin?id=desktop-1',
  '/reply/:commentId/:title/:businessId/:businessType': '/reply/1002/课程/course-1/1',
  '/exam/practice/write/:from/:id/:type': '/exam/practice/write/list/practice-1/1',
  '/activity/research/:type/:id/:businessId': '/activity/research/detail/survey-1/0',
  '/activity/research/:id/:businessId': '/activity/research/survey-2/0',
  '/match/detail/:id': '/match/detail/match-1',
  '/match/reply/:id': '/match/reply/match-1',
  '/match/awardWorks/:id': '/match/awardWorks/match-3',
  '/match/prizeList/:id': '/match/prizeList/match-1',
  '/match/worksList/:id': '/match/worksList/match-1',
  '/match/worksDetail/:id': '/match/worksDetail/works-2',
  '/profile/scoretab/:id/:tabId': '/profile/scoretab/jury-member-1-4/score-sheet-1',
  '/gameSectionList/:gameId': '/gameSectionList/game-1-1',
  '/gameReview/:gameId': '/gameReview/game-1-1',
  '/classdetails/:id': '/classdetails/class-2',
  '/class/signup/:id': '/class/signup/class-3',
  '/class/askLeave/:start/:end': '/class/askLeave/1800000000000/1?classId=class-2',
  '/class/signState/:signId': '/class/signState/detail-sign-3-member-1?about=leave',
  '/class/report/:id': '/class/report/report-2',
  '/class/reportAdd/:id': '/class/reportAdd/report-2',
  '/class/voteDetail/:type/:id': '/class/voteDetail/answer/vote-1',
  ...Object.fromEntries(
    [
      'todo',
      'info',
      'jobList',
      'calendar',
      'resources',
      'sign',
      'exam',
      'research',
      'classBook',
      'discuss',
      'classAlbum',
      'photo',
      'list',
    ].map((name) => [`/class/${name}/:id`, `/class/${name}/class-2`]),
  ),
  '/class/rankinglist/:id/:rankingRule': '/class/rankinglist/class-2/1',
  '/profile/train/enlists/:classId': '/profile/train/enlists/class-13?status=3',
  '/profile/train/trainees/:classId/:status/phonebook':
    '/profile/train/trainees/class-13/3/phonebook',
  '/profile/train/trainees/:classId/:status/group': '/profile/train/trainees/class-13/3/group',
  '/profile/train/trainees/:classId/:status/report': '/profile/train/trainees/class-13/3/report',
  '/profile/train/groupList/:id/:title/:classId':
    '/profile/train/groupList/unGroup/未分组/class-13',
  '/profile/train/sign/:classId': '/profile/train/sign/class-13',
  '/profile/train/signDetail/:id/:classId':
    '/profile/train/signDetail/sign-12/class-13?name=上午签到',
  '/profile/train/signReport/:classId': '/profile/train/signReport/class-13?name=班级',
  '/profile/train/leave/:id': '/profile/train/leave/sign-12?name=上午签到',
  '/getpass': '/getpass?cname=青澜集团',
  '/topicSquare/:pushType': '/topicSquare/all',
  '/topicDetails/:id': '/topicDetails/topic-1',
  '/putQuestion/:handleFlag/:typeFlag': '/putQuestion/add/question',
  '/writeArticl/:handleFlag/:typeFlag': '/writeArticl/edit/article?id=article-2',
  '/share/:handleFlag/:id/:type':
    '/share/add/course-1/1?title=新员工入职第一课&img=files/rocket-1.jpg',
  '/expertDetails/:id': '/expertDetails/expert-4',
  '/qDetails/:id/:type': '/qDetails/question-1/1',
  '/sendMessage/:id/:type/:from': '/sendMessage/question-1/1/qDetails',
  '/dDetails/:id/:type': '/dDetails/discuss-question-1-1/4',
  '/askfiler/:id/:type': '/askfiler/handbook.pdf/pdf',
  '/knowledge/detail/:id': '/knowledge/detail/knowledge-1',
  '/knowledgeUrl': '/knowledgeUrl?id=knowledge-12',
  '/study/course/detail/:id/:type?/:isRequired?': '/study/course/detail/course-1',
  '/study/course/preview/:id': '/study/course/preview/course-3',
  '/study/CoursePDF/:id/:fileName': '/study/CoursePDF/handbook.pdf/新员工手册.pdf',
}

/**
 * Read once as the module loads, and relative to the working directory, so the tests have to start
 * from the project's root. A file Button.vue gives the section Button; a name without .vue would
 * stay whole and become an address too.
 */
const sections = readdirSync('src/pages/gallery/sections').map((file) => file.replace('.vue', ''))

/**
 * Gives a list because a pattern may lead to nothing or to many screens. The order of the cases
 * matters: a passing route is dropped before anything else is tried, and filling in is the last
 * resort.
 */
export function addresses(path: string, site: string): string[] {
  // Compared with the pattern as the router has it, parameters included. When a route's pattern
  // changes, its entry here and in SHOWN must change with it, or the route falls through to the id
  // 1.
  if (PASSING.has(path)) return []
  // Whatever follows /gallery in the pattern is ignored, so two such routes give the same list
  // twice; knownAddresses drops the repeats.
  if (path.startsWith('/gallery')) return sections.map((section) => `/gallery/${section}`)
  // Encoded, the slashes become %2F and the whole address fits into one parameter. Its colons
  // become %3A, so the pattern below does not take them for parameters.
  const outside = encodeURIComponent(`${site}/demo/outbox`)
  // The address goes in first, or it would be filled with 1 like the rest. The expression also
  // takes a parameter's own pattern and its question mark: /a/:id(\d+)/:type? becomes /a/1/1, so
  // optional parameters are filled as well. An entry in SHOWN is used untouched.
  return [SHOWN[path] ?? path.replace(':address', outside).replace(/:\w+(\([^)]*\))?\??/g, '1')]
}

/** The client's router, once the first screen stands. */
export async function routerOf(page: Page): Promise<JSHandle<Router>> {
  // Waits until a screen has content, because the app, and the router with it, can be reached from
  // the root element only after mounting.
  await expect(page.locator('.app-main > *')).not.toBeEmpty()
  // A router holds functions and cannot be copied out of the page, so it stays there and the test
  // gets a handle. The handle ends with its document: after a reload, ask for a new one.
  return page.evaluateHandle(() => {
    // Vue puts the app on the element it is mounted to; its own types do not show that, hence the
    // cast.
    const root = document.getElementById('app') as unknown as { __vue_app__: App }
    return root.__vue_app__.config.globalProperties.$router as Router
  })
}

/** Opens a screen as the client itself does, without a new page. */
export async function push(page: Page, to: string): Promise<void> {
  // The router is fetched anew, so this works after a reload too. Without void, evaluate would
  // wait for the promise of the navigation; as it is, the call returns once the change has been
  // asked for, and the caller has to wait for the new screen.
  await (await routerOf(page)).evaluate((router, path) => void router.push(path), to)
}

/** An address for every screen of the route table, with something to show. */
export async function knownAddresses(router: JSHandle<Router>, site: string): Promise<string[]> {
  // Asks the router afresh at each call, as the table grows while the client starts. Only the
  // paths come back, since route records cannot leave the page whole. Routes that redirect are
  // dropped, for they show no screen of their own.
  const known = () =>
    router.evaluate((one) =>
      one.getRoutes().flatMap(({ path, redirect }) => (redirect ? [] : path)),
    )
  // Most screens get their routes after the first one.
  await expect.poll(async () => (await known()).length).toBeGreaterThan(150)
  // The table is read once more after the wait, and different patterns may end in the same
  // address, so the set keeps one of each, in the order of the routes.
  return [...new Set((await known()).flatMap((path) => addresses(path, site)))]
}
