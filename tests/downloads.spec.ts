/*
 * Tests the download queue of the app together with the shell that carries out its transfers and
 * keeps its files. The `phone` fixture signs a member in and hands over a `Phone`, which publishes
 * files on the demo server, sends actions to the app's store, and reads back the queue, the stored
 * bytes and the starts of transfers. A typical test makes transfers stall or fail at a certain
 * byte, waits until the queue shows it, acts, and then lifts the disturbance. Those waits matter:
 * acting earlier would meet a transfer in another state than the one meant.
 */
import { randomBytes } from 'node:crypto'
import type { Page } from '@playwright/test'
import type { PushTags } from '../src/platform/shell'
import { mediaFile } from '../demo/company/media'
import type { Demo } from '../demo/server'
import { expect, signIn, signOut, test as base } from './fixtures'
import { type Platform, type Shell, installShell } from './shell'
import { exposeStore } from './store'
import { button } from './touch'

/** The downloads as a phone runs them: real transfers, whose files are compared byte by byte. */

interface Wanted {
  section: string
  course?: string
  /**
   * The part of the address after `/files/`. It may carry a query, which makes it another address
   * for the same file on the server.
   */
  file?: string
  resource?: string
  /** Bytes, as its record has them. */
  total?: number
}

/**
 * Well above the 100,000 bytes at which many tests cut a transfer, so a half-done file can't pass
 * for a finished one. Files of 90,000 bytes stay below that cut and come through whole.
 */
const SIZE = 300_000
/**
 * The member who is signed in at first, and the last folder in the path of their files.
 */
const MEMBER = 'member-1'

class Phone {
  constructor(
    readonly page: Page,
    readonly shell: Shell,
    private readonly demo: Demo,
  ) {}

  /** A new file on the server, or new content for one. */
  publish(name: string, size = SIZE): Buffer {
    // Random bytes make each publication different, even under the same name and size, so equal
    // bytes prove which version arrived.
    const content = randomBytes(size)
    const file = { id: name, name, type: 'application/pdf', content, memberId: '' }
    this.demo.state.files.uploads.set(name, file)
    return content
  }

  /** Asks for course sections; unless said otherwise their files carry the same names. */
  download(...wanted: (string | Wanted)[]): Promise<boolean[]> {
    const sections = wanted.map((one) => {
      // A bare name stands for both section and file: `'a.pdf'` becomes section `a.pdf` of
      // `course-1`, fetched from `/files/a.pdf`.
      const {
        section,
        course = 'course-1',
        file = section,
        resource = '',
        total = 0,
      } = typeof one === 'string' ? { section: one } : one
      const url = `${this.demo.url}/files/${file}`
      const names = { childId: section, childName: section }
      return { parentId: course, ...names, url, resourceId: resource, total }
    })
    // The function runs in the page, so the sections go in as an argument. All are dispatched at
    // once, and the answers keep their order. An answer says whether the file was taken into the
    // queue, not that it has arrived: it comes even while the transfer stalls.
    return this.page.evaluate(
      (all) =>
        Promise.all(
          all.map((downSection) =>
            window.appStore.dispatch('startDownload', { downSection, type: 'course' }),
          ),
        ),
      sections,
    )
  }

  act(action: 'resumeDownload' | 'pauseDownload', section: string): Promise<void> {
    // The key joins type, course and section, as in `course` + `course-1` + `a.pdf`, so this
    // reaches sections of `course-1` only. `void` drops the promise of the action; otherwise a
    // call that puts a question to the member would hold up the test that has to answer it.
    return this.page.evaluate(([name, key]) => void window.appStore.dispatch(name, { key }), [
      action,
      `coursecourse-1${section}`,
    ] as const)
  }

  delete(key: string): Promise<void> {
    // The second commit gets no key and works on what has been selected, so the first has to come
    // before it. A key without a section, such as `coursecourse-1`, stands for the whole course.
    return this.page.evaluate((selected) => {
      window.appStore.commit('ADD_DELETE_INFO', selected)
      window.appStore.commit('REMOVE_ALL_INFO')
    }, key)
  }

  /** Each section with its state and its bytes, as the screens show them. */
  queue(): Promise<string[]> {
    // Gives lines such as `a.pdf doing 100000`, in the order in which the store lists its entries.
    // Tests that compare the whole array rely on that order too.
    return this.page.evaluate(() => {
      const states = { 10: 'doing', 11: 'waiting', 12: 'finished' }
      return Object.values(window.appStore.state.download.downloadListInfo).map(
        ({ childId, status, progress }) => `${childId} ${states[status]} ${progress}`,
      )
    })
  }

  file(name: string): Buffer | undefined {
    // Looks in the folder of the first member only, so a copy that belongs to another one is not
    // found. The result is undefined once the file is gone, which tests poll for.
    const path = this.shell.files.paths().find((one) => one.endsWith(`${MEMBER}/${name}`))
    return path ? this.shell.files.get(path) : undefined
  }

  /** The byte that each transfer began with; the start picture comes by itself. */
  async starts(): Promise<string[]> {
    const calls = await this.shell.calls('download')
    const files = calls.filter(({ args }) => !JSON.stringify(args).includes('start_imgs'))
    // The first number in the range header is the starting byte: `bytes=100000-` for `a.pdf` gives
    // `a.pdf 100000`.
    return files.map(({ args: [address, , headers] }) => {
      const { Range } = headers as { Range: string }
      return `${String(address).split('/').pop()} ${/\d+/.exec(Range)?.[0]}`
    })
  }

  /** Signs out and lets another member sign in. */
  async change(username: string, password: string): Promise<void> {
    const { page } = this
    await signOut(page)
    await page.getByPlaceholder('账号/邮箱').fill(username)
    await page.getByPlaceholder('密码').fill(password)
    await page.getByRole('button', { name: '登录', exact: true }).click()
    await this.opened()
  }

  /**
   * A reload clears the memory of the page, while the files and the recorded calls of the shell
   * outlast it. `starts` therefore still counts transfers from before.
   */
  async restart(): Promise<void> {
    await this.page.reload()
    await this.opened()
  }

  async opened(): Promise<void> {
    await expect(this.page.getByRole('link', { name: '首页' })).toBeVisible()
  }
}

const test = base.extend<{ platform: Platform; phone: Phone }>({
  platform: ['android', { option: true }],
  // The shell and the access to the store are arranged before `goto`, so that the page a test
  // works with has both. The test itself begins only when the home link shows that the app is up.
  phone: async ({ page, demo, platform }, use) => {
    const shell = await installShell(page, { platform })
    await signIn(page, demo)
    await exposeStore(page)
    await page.goto('')
    const phone = new Phone(page, shell, demo)
    await phone.opened()
    await use(phone)
  },
})

for (const platform of ['android', 'ios'] as const) {
  test.describe(platform, () => {
    test.use({ platform })

    test('a queue that was killed goes on where it stopped, when it is told to', async ({
      phone,
    }) => {
      const names = ['a.pdf', 'b.pdf', 'c.pdf']
      const contents = names.map((name) => phone.publish(name))
      // The first file hangs at 100,000 bytes without ending, and since one file is fetched at a
      // time, the other two stay at 0.
      await phone.shell.disturbTransfers({ after: 100_000, fault: 'stall' })
      await phone.download(...names)
      await expect
        .poll(() => phone.queue())
        .toEqual(['a.pdf doing 100000', 'b.pdf waiting 0', 'c.pdf waiting 0'])

      await phone.restart()
      // Lifted before the queue is looked at, so that nothing but the app's own restraint keeps
      // `a.pdf` waiting. The single start recorded so far confirms that it didn't go on unasked.
      await phone.shell.disturbTransfers()
      expect(await phone.queue()).toEqual([
        'a.pdf waiting 100000',
        'b.pdf waiting 0',
        'c.pdf waiting 0',
      ])
      expect(await phone.starts()).toEqual(['a.pdf 0'])

      await phone.page.evaluate(() => void window.appStore.dispatch('startAllDownload'))
      await expect
        .poll(() => phone.queue())
        .toEqual(names.map((name) => `${name} finished ${SIZE}`))
      // The list still holds the start from before the reload. `a.pdf` then goes on at byte
      // 100,000 and not at 0, and the comparison of bytes shows that its two parts fit together.
      expect(await phone.starts()).toEqual(['a.pdf 0', 'a.pdf 100000', 'b.pdf 0', 'c.pdf 0'])
      expect(names.map((name) => phone.file(name)?.equals(contents[names.indexOf(name)]!))).toEqual(
        [true, true, true],
      )
    })
  })
}

test('a paused transfer says nothing more, while another one runs', async ({ phone }) => {
  const [a, b] = [phone.publish('a.pdf'), phone.publish('b.pdf')]
  await phone.shell.disturbTransfers({ after: 100_000, fault: 'stall' })
  await phone.download('a.pdf', 'b.pdf')
  await expect.poll(() => phone.queue()).toContain('a.pdf doing 100000')
  await phone.act('pauseDownload', 'a.pdf')
  // `b.pdf` stalls at the same byte, which leaves time to see that the paused file keeps its state
  // and its count while another one is running.
  await phone.act('resumeDownload', 'b.pdf')
  await expect.poll(() => phone.queue()).toEqual(['a.pdf waiting 100000', 'b.pdf doing 100000'])
  await phone.page.goto('#/profile/myDownload')
  await phone.page.getByRole('button', { name: '继续下载' }).tap()
  await expect(phone.page.locator('.van-toast')).toHaveText('等当前任务完成')

  await phone.shell.disturbTransfers()
  // The queue goes on with what is unfinished.
  await expect
    .poll(() => phone.queue())
    .toEqual([`a.pdf finished ${SIZE}`, `b.pdf finished ${SIZE}`])
  expect(phone.file('a.pdf')?.equals(a)).toBe(true)
  expect(phone.file('b.pdf')?.equals(b)).toBe(true)
})

test('without Wi-Fi everything pauses, and nothing goes on unasked', async ({ phone }) => {
  const content = phone.publish('a.pdf')
  await phone.shell.disturbTransfers({ after: 100_000, fault: 'stall' })
  await phone.download('a.pdf')
  await expect.poll(() => phone.queue()).toEqual(['a.pdf doing 100000'])
  await phone.shell.network('cellular')
  await expect.poll(() => phone.queue()).toEqual(['a.pdf waiting 100000'])
  // With the disturbance gone, only the missing consent can keep the file from going on.
  await phone.shell.disturbTransfers()

  const question = phone.page.getByText('当前为3G/4G网络，是否确认下载？')
  await phone.act('resumeDownload', 'a.pdf')
  await question.waitFor()
  await phone.page.getByRole('button', { name: '取消' }).click()
  await expect(question).toBeHidden()
  await phone.shell.network('wifi')
  // Wi-Fi is back, but the member said no, so the file waits until it is resumed once more.
  expect(await phone.queue()).toEqual(['a.pdf waiting 100000'])

  await phone.act('resumeDownload', 'a.pdf')
  await expect.poll(() => phone.queue()).toEqual([`a.pdf finished ${SIZE}`])
  expect(phone.file('a.pdf')?.equals(content)).toBe(true)
})

// The shell hears of each start, and a sign-in or a reload is one more.
test(
  'each member of a phone has downloads and pushes of their own',
  { tag: '@straightIn' },
  async ({ phone }) => {
    const { shell } = phone
    const contents = [phone.publish('a.pdf'), phone.publish('b.pdf')]
    await phone.download('a.pdf')
    await expect.poll(() => phone.queue()).toEqual([`a.pdf finished ${SIZE}`])
    await shell.disturbTransfers({ after: 100_000, fault: 'stall' })
    await phone.download('b.pdf')
    await expect.poll(() => phone.queue()).toContain('b.pdf doing 100000')

    await phone.change('emma', 'Emma-2026')
    // Lifted only after the change of member, so `b.pdf` is still unfinished when the first member
    // leaves and can be found at 100,000 bytes later.
    await shell.disturbTransfers()
    expect(await phone.queue()).toEqual([])
    // The same section of the same course is new to this member: it is taken into a queue of their
    // own and gets a file of its own.
    expect(await phone.download('a.pdf')).toEqual([true])
    await expect.poll(() => phone.queue()).toEqual([`a.pdf finished ${SIZE}`])
    await phone.delete('coursecourse-1')
    expect(await phone.queue()).toEqual([])

    await phone.change('learner', 'Learner-2026')
    // The other member's deletion has touched neither entry, and the transfer that was running at
    // sign-out has become a waiting one with its bytes kept.
    expect(await phone.queue()).toEqual([`a.pdf finished ${SIZE}`, 'b.pdf waiting 100000'])
    await phone.act('resumeDownload', 'b.pdf')
    await expect.poll(() => phone.queue()).toContain(`b.pdf finished ${SIZE}`)
    expect(['a.pdf', 'b.pdf'].map((name) => phone.file(name))).toEqual(contents)
    const own = shell.files.paths().filter((path) => path.endsWith('.pdf'))
    // Both files belong to the first member; the copy of the second is gone with the deleted
    // course.
    expect(own).toHaveLength(2)

    const tags = await shell.calls('setTagsWithAlias')
    // Signing out sets an empty alias, so between two members the phone is registered for neither.
    // The alias has an underscore where the member's id has a hyphen.
    expect(tags.map(({ args }) => (args[0] as PushTags).alias)).toEqual([
      'member_1',
      '',
      'member_4',
      '',
      'member_1',
    ])
  },
)

test(
  'what the member waits for goes first, and the queue goes on behind it',
  { tag: '@goodLine' },
  async ({ phone }) => {
    const { page, shell } = phone
    const content = phone.publish('a.pdf')
    await shell.disturbTransfers({ after: 200_000, fault: 'stall' })
    await phone.download('a.pdf')
    await expect.poll(() => phone.queue()).toEqual(['a.pdf doing 200000'])
    await page.goto('#/gallery/Documents')
    await page.getByRole('button', { name: 'fetch to the device' }).click()
    // The document opens while `a.pdf` is still held at 200,000 bytes, so it can't have waited for
    // that file to end.
    await expect.poll(() => shell.calls('pdfTurnTo')).toHaveLength(1)
    await shell.disturbTransfers()
    // Nothing resumes the file here: after the document the queue has to take it up again by
    // itself.
    await expect.poll(() => phone.queue()).toEqual([`a.pdf finished ${SIZE}`])
    expect(phone.file('a.pdf')?.equals(content)).toBe(true)
  },
)

// A tap does nothing if what it asks first gets lost.
test(
  'what had to wait on Wi-Fi doesn’t begin by itself on mobile data',
  { tag: '@goodLine' },
  async ({ phone }) => {
    const { page, shell } = phone
    phone.publish('a.pdf')
    phone.publish('b.pdf')
    await shell.disturbTransfers({ after: 100_000, fault: 'stall' })
    await phone.download('a.pdf')
    await expect.poll(() => phone.queue()).toEqual(['a.pdf doing 100000'])
    await page.goto('#/gallery/Documents')
    await page.getByRole('button', { name: 'fetch to the device' }).click()
    await expect.poll(() => phone.queue()).toEqual(['a.pdf waiting 100000'])
    await phone.download('b.pdf')
    // The network changes while both files stand behind the document. Once that has opened, the
    // queue would be free to go on, but on mobile data neither file may move without being asked
    // for.
    await shell.network('cellular')
    await shell.disturbTransfers()
    await expect.poll(() => shell.calls('pdfTurnTo')).toHaveLength(1)
    expect(await phone.queue()).toEqual(['a.pdf waiting 100000', 'b.pdf waiting 0'])
  },
)

test('a silent transfer ends and lets the others through', async ({ phone }) => {
  phone.publish('a.pdf')
  phone.publish('b.pdf', 90_000)
  // The reload after it lets the app start with the replaced clock, so its timers obey
  // `fastForward`.
  await phone.page.clock.install()
  await phone.restart()
  await phone.shell.disturbTransfers({ after: 100_000, fault: 'stall' })
  await phone.download('a.pdf', 'b.pdf')
  await expect.poll(() => phone.queue()).toEqual(['a.pdf doing 100000', 'b.pdf waiting 0'])
  // Brings the time limit for a silent transfer to pass at once. `b.pdf` has 90,000 bytes, fewer
  // than the cut, so it can finish although the disturbance is still on.
  await phone.page.clock.fastForward(31_000)
  // Behind the last one, the queue comes back to the first.
  await expect.poll(() => phone.queue()).toContain('b.pdf finished 90000')
})

test('a file that the server refuses lets the others through, and says so itself', async ({
  phone,
}) => {
  const { page } = phone
  phone.publish('b.pdf')
  phone.publish('c.pdf')
  // `a.pdf` has not been published, so the server refuses it, while the two files behind it still
  // come.
  await phone.download('a.pdf', 'b.pdf', 'c.pdf')
  await expect
    .poll(() => phone.queue())
    .toEqual(['a.pdf waiting 0', `b.pdf finished ${SIZE}`, `c.pdf finished ${SIZE}`])
  await page.goto('#/profile/myDownload')
  const section = page.getByRole('listitem').filter({ hasText: 'a.pdf' })
  await expect(section).toContainText('下载失败,请重试')

  phone.publish('a.pdf')
  await section.getByRole('button', { name: '继续下载' }).tap()
  await expect.poll(() => phone.queue()).toContain(`a.pdf finished ${SIZE}`)
})

test('one answer about mobile data serves all files that were asked for', async ({ phone }) => {
  phone.publish('a.pdf')
  phone.publish('b.pdf')
  await phone.shell.network('cellular')
  // Not awaited yet: the promise settles only after the dialog has been answered, and awaiting it
  // here would block the tap that answers.
  const refused = phone.download('a.pdf', 'b.pdf')
  await phone.page.getByRole('button', { name: '取消' }).click()
  expect(await refused).toEqual([false, false])
  expect(await phone.queue()).toEqual([])
  // One refusal has answered for both files; a second dialog would still be open here.
  await expect(phone.page.getByRole('dialog')).toBeHidden()

  const accepted = phone.download('a.pdf', 'b.pdf')
  await phone.page.getByRole('button', { name: '确认' }).click()
  expect(await accepted).toEqual([true, true])
  await expect
    .poll(() => phone.queue())
    .toEqual([`a.pdf finished ${SIZE}`, `b.pdf finished ${SIZE}`])
})

test('deleting one course leaves the transfer of another alone', async ({ phone }) => {
  phone.publish('old.pdf')
  const content = phone.publish('a.pdf')
  await phone.download('old.pdf')
  await expect.poll(() => phone.queue()).toEqual([`old.pdf finished ${SIZE}`])
  await phone.shell.disturbTransfers({ after: 100_000, fault: 'stall' })
  // The name `course-12` begins with `course-1`, and so do the keys built from them. A deletion
  // that went by the beginning of a key alone would take this course along.
  await phone.download({ section: 'a.pdf', course: 'course-12' })
  await expect.poll(() => phone.queue()).toContain('a.pdf doing 100000')

  await phone.delete('coursecourse-1')
  await expect.poll(() => phone.file('old.pdf')).toBeUndefined()
  await phone.shell.disturbTransfers()
  await expect.poll(() => phone.queue()).toEqual([`a.pdf finished ${SIZE}`])
  expect(phone.file('a.pdf')?.equals(content)).toBe(true)
})

test('folded courses stay so while files are opened; a tap on a name ticks it for deletion', async ({
  phone,
}) => {
  const { page } = phone
  phone.publish('a.pdf')
  phone.publish('b.pdf')
  await phone.download('a.pdf', { section: 'b.pdf', course: 'course-12' })
  // Joined into one text, the queue can be checked for unfinished entries in one go, whatever
  // their number.
  await expect.poll(async () => (await phone.queue()).join()).not.toMatch(/waiting|doing/)
  await page.goto('#/profile/myDownload')
  const [first, second] = ['a.pdf', 'b.pdf'].map((name) => button(page, new RegExp(name)))
  await page.locator('[aria-expanded]').first().tap()
  await expect(first!).toBeHidden()
  await second!.tap()
  await expect(page.getByRole('heading', { name: 'b.pdf' })).toBeVisible()
  await page.goBack()
  await expect(second!).toBeVisible()
  await expect(first!).toBeHidden()

  await button(page, '编辑').tap()
  // While editing, the tap that opened the file before now ticks it, and the button counts one.
  await second!.tap()
  await expect(button(page, '删除(1)')).toBeVisible()
  // Here the step back ends the editing and stays on the screen. The button being disabled the
  // next time shows that the tick was dropped as well.
  await page.goBack()
  await expect(button(page, '编辑')).toBeVisible()
  await button(page, '编辑').tap()
  await expect(button(page, '删除')).toBeDisabled()
})

test('a file that comes while it is ticked for deletion stays on the phone', async ({ phone }) => {
  const { page } = phone
  phone.publish('a.pdf')
  phone.publish('b.pdf')
  await phone.shell.disturbTransfers({ after: 100_000, fault: 'stall' })
  await phone.download('a.pdf', { section: 'b.pdf', course: 'course-12' })
  await expect.poll(() => phone.queue()).toContain('a.pdf doing 100000')
  await page.goto('#/profile/myDownload')
  await button(page, '编辑').tap()
  await button(page, '全选').tap()
  await expect(button(page, '删除(2)')).toBeVisible()
  await phone.act('pauseDownload', 'a.pdf')
  // The smaller version stays below the cut at 100,000 bytes, so `b.pdf` can finish while `a.pdf`
  // is paused.
  phone.publish('b.pdf', 90_000)
  await page.evaluate(
    () => void window.appStore.dispatch('resumeDownload', { key: 'coursecourse-12b.pdf' }),
  )
  // The count has gone from two to one because the finished file lost its tick; the deletion then
  // takes just `a.pdf`.
  await button(page, '删除(1)').tap()
  await expect.poll(() => phone.queue()).toEqual(['b.pdf finished 90000'])
})

test.describe('on an iPhone', () => {
  test.use({ platform: 'ios' })

  test('the room of a deleted file counts as free at once', async ({ phone }) => {
    const { page, shell } = phone
    // The reported free size is the same before and after the deletion, so it can't be what makes
    // the screen change.
    await shell.answer({ freeSize: { success: 1e9 } })
    phone.publish('a.pdf')
    await phone.download('a.pdf')
    await expect.poll(() => phone.queue()).toEqual([`a.pdf finished ${SIZE}`])
    await page.goto('#/profile/myDownload')
    await expect(page.getByText(/已缓存 [1-9]/)).toBeVisible()
    await button(page, '编辑').tap()
    await button(page, '全选').tap()
    await button(page, /^删除/).tap()
    // It looks again every ten seconds anyway.
    await expect(page.getByText('已缓存 0 B')).toBeVisible({ timeout: 5000 })
  })
})

test('a full phone pauses the file, and it goes on once there is room', async ({ phone }) => {
  const content = phone.publish('a.pdf')
  phone.shell.files.room = 150_000
  await phone.download('a.pdf')
  // Where exactly a full phone stops depends on the size of the last piece written, so any count
  // from 100,000 to 199,999 will do.
  await expect.poll(() => phone.queue()).toEqual([expect.stringMatching(/^a.pdf waiting 1\d{5}$/)])
  phone.shell.files.room = Infinity
  await phone.act('resumeDownload', 'a.pdf')
  await expect.poll(() => phone.queue()).toEqual([`a.pdf finished ${SIZE}`])
  expect(phone.file('a.pdf')?.equals(content)).toBe(true)
})

// With the same size only the content gives the change away. With 50,000 bytes the new file is
// shorter than the 100,000 already on the phone, so there is nothing at the place where the
// transfer would go on.
for (const size of [SIZE, 50_000]) {
  test(`a file replaced on the server by one of ${size} bytes starts over`, async ({ phone }) => {
    phone.publish('a.pdf')
    await phone.shell.disturbTransfers({ after: 100_000, fault: 'fail' })
    await phone.download('a.pdf')
    await expect.poll(() => phone.queue()).toEqual(['a.pdf waiting 100000'])
    const renewed = phone.publish('a.pdf', size)
    await phone.shell.disturbTransfers()
    await phone.act('resumeDownload', 'a.pdf')
    await expect.poll(() => phone.queue()).toEqual([`a.pdf finished ${size}`])
    expect(phone.file('a.pdf')?.equals(renewed)).toBe(true)
  })
}

test('a file that is complete already finishes without a transfer', async ({ phone }) => {
  const content = phone.publish('a.pdf')
  await phone.download('a.pdf')
  await expect.poll(() => phone.queue()).toEqual([`a.pdf finished ${SIZE}`])
  await phone.act('resumeDownload', 'a.pdf')
  await expect.poll(() => phone.queue()).toEqual([`a.pdf finished ${SIZE}`])
  // Only the first download has started a transfer; resuming the finished file adds none.
  expect(await phone.starts()).toEqual(['a.pdf 0'])
  expect(phone.file('a.pdf')?.equals(content)).toBe(true)
})

test('a file that the phone has cleared away waits its turn to come anew', async ({ phone }) => {
  const content = phone.publish('a.pdf')
  phone.publish('b.pdf')
  await phone.download('a.pdf')
  await expect.poll(() => phone.queue()).toEqual([`a.pdf finished ${SIZE}`])
  const path = phone.shell.files.paths().find((one) => one.endsWith('/a.pdf'))!
  // Removed behind the app's back, so its entry still says finished until the file is asked for
  // again.
  phone.shell.files.take({ do: 'remove', path })
  await phone.shell.disturbTransfers({ after: 100_000, fault: 'stall' })
  await phone.download('b.pdf')
  await phone.act('resumeDownload', 'a.pdf')
  // The count has gone back to 0 and the file lines up behind the running one, which isn't
  // interrupted for it.
  await expect.poll(() => phone.queue()).toEqual(['a.pdf waiting 0', 'b.pdf doing 100000'])
  await phone.shell.disturbTransfers()
  await expect.poll(() => phone.file('a.pdf')?.equals(content)).toBe(true)
})

test('the new file of a section takes the place of the old one', async ({ phone }) => {
  phone.publish('old')
  const content = phone.publish('new')
  for (const resource of ['old', 'new']) {
    // The server sees `/files/old` and then `/files/new`, but after the last slash both addresses
    // end in `a.pdf`. So both contents belong in the same place on the phone, and the resource id
    // tells them apart.
    await phone.download({ section: 'a', file: `${resource}?as=/a.pdf`, resource })
    await expect.poll(() => phone.queue()).toEqual([`a finished ${SIZE}`])
  }
  expect(phone.file('a.pdf')?.equals(content)).toBe(true)
})

test('a file never shares its place with that of another task', async ({ phone }) => {
  phone.publish('a.pdf')
  // The query makes this another address, yet the file would be stored under the name `a.pdf` as
  // well. The second task is turned down so that it can't overwrite the first.
  const answers = await phone.download('a.pdf', { section: 'other', file: 'a.pdf?id=2' })
  expect(answers).toEqual([true, false])
  await expect(phone.page.getByText('下载失败')).toBeVisible()
  await expect.poll(() => phone.queue()).toEqual([`a.pdf finished ${SIZE}`])
})

test('a file that two courses share stays until both are deleted', async ({ phone }) => {
  const content = phone.publish('a.pdf')
  const shared = { section: 'b', course: 'course-12', file: 'a.pdf' }
  expect(await phone.download('a.pdf', shared)).toEqual([true, true])
  await expect.poll(() => phone.queue()).toEqual([`a.pdf finished ${SIZE}`, `b finished ${SIZE}`])
  // Both courses ask for the same address, so one transfer serves both entries.
  expect(await phone.starts()).toEqual(['a.pdf 0'])
  await phone.delete('coursecourse-1')
  // After a reload the app knows of the other course only from what it has stored, and the file
  // must still count as needed.
  await phone.restart()
  expect(phone.file('a.pdf')?.equals(content)).toBe(true)
  await phone.delete('coursecourse-12')
  await expect.poll(() => phone.file('a.pdf')).toBeUndefined()
})

// A tap does nothing if what it asks first gets lost.
test(
  'a whole course is called downloaded once it is, and what failed goes on',
  { tag: '@goodLine' },
  async ({ phone }) => {
    const { page, shell } = phone
    const course = '#/study/course/detail/course-3'
    // Matched exactly, since the names of two other buttons here contain the same word.
    const choose = page.getByRole('button', { name: '缓存', exact: true })
    const cacheAll = async () => {
      await choose.tap()
      await expect(page.getByRole('button', { name: '缓存 (0 B)' })).toBeDisabled()
      await page.getByRole('button', { name: '全部缓存' }).tap()
    }
    await shell.disturbTransfers({ after: 1000, fault: 'fail' })
    await page.goto(course)
    await choose.tap()
    const section = page.getByRole('dialog').getByText('练习清单')
    // The first tap ticks the section and the second unticks it, so nothing is left selected.
    for (const checked of [true, false]) {
      await section.tap()
      await expect(page.getByRole('checkbox', { name: '练习清单', checked })).toBeVisible()
    }
    await page.goBack()
    await cacheAll()
    await expect(page.getByText('已经全部加入下载队列')).toBeVisible()
    // The pattern looks at the first entry only: it must have stopped after at least one byte, as
    // transfers break off at 1000.
    await expect.poll(async () => (await phone.queue()).join()).toMatch(/^[^,]* waiting [1-9]/)
    // The same message is expected again below; while the first one is still showing, it would
    // pass for the second.
    await expect(page.getByText('已经全部加入下载队列')).toBeHidden()

    await shell.disturbTransfers()
    await cacheAll()
    await expect(page.getByText('已经全部加入下载队列')).toBeVisible()
    await expect.poll(async () => (await phone.queue()).join()).not.toMatch(/waiting|doing/)
    // With every section on the phone, the same button reports that all is downloaded, no longer
    // that it has joined the queue.
    await page.getByRole('button', { name: '全部缓存' }).tap()
    await expect(page.getByText('已经全部下载')).toBeVisible()
  },
)

test('the start picture of the next run lies on the phone, also after a run that ended too soon', async ({
  phone,
}) => {
  const { page, shell } = phone
  const save = () => page.evaluate(() => window.appStore.dispatch('sysSaveStartImg'))
  // The stored path is URI-encoded, while the shell lists its files by the plain one.
  const picture = (path: string | null) => shell.files.get(decodeURI(path!))?.toString()
  await save()
  const path = await page.evaluate(() => localStorage.getItem('start_img'))
  expect(path).toContain(`start_imgs/${MEMBER}/`)
  const whole = picture(path)
  expect(whole).toMatch(/^<svg[^]*<\/svg>\s*$/)

  shell.files.take({ do: 'remove', path: decodeURI(path!) })
  await shell.disturbTransfers({ after: 400, fault: 'stall' })
  // Not awaited, because the transfer hangs at 400 bytes. The reload below breaks the call off,
  // and the empty handler keeps that rejection from failing the test.
  save().catch(() => {})
  await expect.poll(() => picture(path)).toHaveLength(400)
  await shell.disturbTransfers()
  await page.reload()
  await page.waitForFunction(() => window.appStore)
  // The remainder of 400 bytes must neither pass for the picture nor stay in front of the new
  // content.
  await save()
  expect(picture(path)).toBe(whole)
})

test.describe('with a delivery network', () => {
  // The phone itself fetches the file, which no policy of the page concerns.
  test.use({ bypassCSP: true })

  test('media come from the delivery network of the organisation', async ({ phone, demo }) => {
    const content = phone.publish('a.mp4')
    // The same server under another host name, so the address alone shows which of the two was
    // used.
    const network = demo.url.replace('localhost', '127.0.0.1')
    await phone.page.route('**/system/setting', async (route) => {
      const session = await (await route.fetch()).json()
      await route.fulfill({ json: { ...session, cdnPreviewAddress: network } })
    })
    await phone.page.reload()
    // The new setting has to be stored before the download begins, or the file could still be
    // asked for at the old address.
    await expect
      .poll(() => phone.page.evaluate(() => localStorage.getItem('localStorage_cache_user_data')))
      .toContain(network)
    await phone.download('a.mp4')
    await expect.poll(() => phone.queue()).toEqual([`a.mp4 finished ${SIZE}`])
    // The next start's picture may have come before.
    const addresses = (await phone.shell.calls('download')).map(({ args }) => args[0])
    expect(addresses).toContain(`${network}/files/a.mp4`)
    expect(phone.file('a.mp4')?.equals(content)).toBe(true)
  })

  test(
    'recordings whose addresses have run out before their turn are taken along all the same',
    { tag: '@goodLine' },
    async ({ phone, demo }) => {
      const { page, shell } = phone
      const { control } = demo.state
      control.delivery.lifetime = 25
      await page.route('**/file/info-app/*', async (route) => {
        const recording = await (await route.fetch()).json()
        const [file] = recording.files
        // The path gets the address of the server in front, and just the first version of each
        // recording is offered.
        await route.fulfill({ json: { files: [{ ...file, path: `${demo.url}/${file.path}` }] } })
      })
      await shell.disturbTransfers({ after: 1000, fault: 'fail' })
      await page.goto('#/study/course/detail/course-3')
      await page.getByRole('button', { name: '缓存', exact: true }).tap()
      await page.getByRole('button', { name: '全部缓存' }).tap()
      await expect
        .poll(async () => (await phone.queue()).join())
        .toMatch(/^[^,]* waiting 1000(,[^,]* waiting 0){4}$/)
      // Done only after all five entries are in the queue, so the addresses they were added with
      // have run out when the queue is started again.
      control.ahead += 30_000
      await shell.disturbTransfers()
      await page.evaluate(() => void window.appStore.dispatch('startAllDownload'))
      await expect.poll(async () => (await phone.queue()).join()).not.toMatch(/waiting|doing/)
      expect(phone.file('course-3-section-2-3.mp4')).toEqual(mediaFile('lesson-sd.mp4')!.content)
    },
  )

  test('a file that a network sends whole each time never counts with its first part doubled', async ({
    phone,
    demo,
  }) => {
    const headers = {
      'access-control-allow-origin': '*',
      'access-control-allow-headers': 'range',
    }
    // The server ignores the requested range. A transfer resumed at 100,000 thus brings all
    // 300,000 bytes, and appending them would give a file of 400,000.
    Object.assign(demo.state.control.delivery, { from: demo.fileHost, headers, knowsRange: false })
    // The phone itself fetches from everywhere. The page, which only looks, may not.
    await phone.page.route('**/a.mp4', (route) =>
      route.request().headers().range === 'bytes=0-0' ? route.abort() : route.continue(),
    )
    const content = phone.publish('a.mp4')
    await phone.restart()
    await phone.shell.disturbTransfers({ after: 100_000, fault: 'fail' })
    await phone.download({ section: 'a.mp4', total: SIZE })
    await expect.poll(() => phone.queue()).toEqual(['a.mp4 waiting 100000'])
    await phone.shell.disturbTransfers()
    await phone.act('resumeDownload', 'a.mp4')
    // The overlong file is thrown away, not kept as finished. The next attempt therefore begins at
    // 0, where a whole answer is just what is needed.
    await expect.poll(() => phone.file('a.mp4')).toBeUndefined()
    await phone.act('resumeDownload', 'a.mp4')
    await expect.poll(() => phone.queue()).toEqual([`a.mp4 finished ${SIZE}`])
    expect(phone.file('a.mp4')?.equals(content)).toBe(true)
  })
})
