/*
 * Serves competitions: registration, the works handed in, praise, marks from audience and jury,
 * and each member's own overview. The state is built once and then changed in place by the
 * handlers. A works belongs to a competition and has one entry for each stage it reached; the last
 * entry is the current one and decides its stage, marks and standing. Nearly every view of a works
 * starts from the same card, which holds back the prize until the competition is finished. Totals
 * add live sets of members to fixed starting figures, so a repeated view or praise doesn't count
 * twice.
 */
import { type MemberAsk, type Route, Fault, Refusal, member, paged } from './kernel/kernel'
import { required } from './kernel/refusals'
import { cover } from './company/pictures'
import { type Competition, createCompetitions } from './match/competitions'
import { submitSheet } from './match/sheets'
import { type Entry, type Works, createJury, createWorks } from './match/works'

const CODES = {
  praised: 80007,
  marked: 80009,
  status: 80014,
  noAudience: 80018,
  tooLate: 80019,
  closed: 80100,
}

/**
 * There is at most one for each member and competition: registering again reuses the old one.
 * Throughout, a reviewStatus below 2 means the registration still stands.
 */
interface Registration {
  memberId: string
  competitionId: string
  /** 0 waits, 1 approved, 2 rejected, 3 withdrawn. */
  reviewStatus: number
  note: string | null
}

const REGISTERED: [competition: number, reviewStatus: number, note?: string][] = [
  [1, 1],
  [3, 1],
  [6, 0],
  [7, 2, '报名信息中的部门与花名册不一致，请修改后重新报名。'],
  [8, 3],
  [10, 1],
  [11, 1],
]

/** Competitions, works and judging. */
export function createState() {
  // The works are made from the same competitions that go into the state, so their competition and
  // stage ids can be looked up there.
  const competitions = createCompetitions()
  return {
    competitions,
    works: createWorks(competitions),
    jury: createJury(),
    registrations: REGISTERED.map(([number, reviewStatus, note = null]): Registration => ({
      memberId: 'member-1',
      competitionId: `match-${number}`,
      reviewStatus,
      note,
    })),
    /** Member and competition. */
    visits: new Set<string>(),
  }
}

/**
 * A function, so that each throw gets an error of its own. Works and jury assignments that can't
 * be found answer with it too.
 */
const missing = () => new Refusal(404, 'no such competition', 404)

const competitionOf = ({ state }: MemberAsk, id?: string): Competition => {
  const found = state.match.competitions.find((one) => one.id === id)
  if (!found) throw missing()
  return found
}

const worksOf = ({ state }: MemberAsk, id?: string): Works => {
  const found = state.match.works.find((one) => one.id === id)
  if (!found) throw missing()
  return found
}

const registrationOf = ({ state, member: who }: MemberAsk, competitionId: string) =>
  state.match.registrations.find(
    (one) => one.memberId === who.id && one.competitionId === competitionId,
  )

/**
 * Adds to the fixed figures the registrations that wait or are approved and the members who opened
 * the page. A visit is stored as member id, space, competition id; the space in the suffix makes
 * sure the whole id is compared.
 */
const counts = ({ state }: Pick<MemberAsk, 'state'>, one: Competition) => ({
  scjoinMemberCount:
    one.joined +
    state.match.registrations.filter(
      ({ competitionId, reviewStatus }) => competitionId === one.id && reviewStatus < 2,
    ).length,
  browseTotal:
    one.viewed + [...state.match.visits].filter((visit) => visit.endsWith(` ${one.id}`)).length,
})

/** As lists and searches show them. */
export const competitionCards = (ask: Pick<MemberAsk, 'state'>) =>
  ask.state.match.competitions.map((one) => {
    const { id, name, coverPath, holdName, currentStatus, competitionBegin, competitionEnd } = one
    const { topics } = one
    const shown = { id, name, coverPath, holdName, currentStatus, competitionBegin }
    return { ...shown, competitionEnd, topics, ...counts(ask, one) }
  })

function detail(ask: MemberAsk) {
  const one = competitionOf(ask, ask.params.id)
  // Comes before the visit is noted, so a refused member doesn't raise the count.
  if (one.isClosed) throw new Refusal(CODES.closed, 'not for this member')
  // Noted before counts runs, so the answer includes this visit. Opening the page again adds
  // nothing, as visits is a set.
  ask.state.match.visits.add(`${ask.member.id} ${one.id}`)
  // The fixed figures, the topics and the closed mark are taken out; the rest goes to the client.
  // The figures return as part of the totals from counts.
  const { joined: _joined, viewed: _viewed, topics: _topics, isClosed: _closed, ...record } = one
  const { reviewStatus, note } = registrationOf(ask, one.id) ?? {}
  const competitionRegist = reviewStatus === undefined ? null : { reviewStatus, note, status: 1 }
  return { ...record, ...counts(ask, one), competitionRegist }
}

function register(ask: MemberAsk) {
  const { competitionId } = required(ask.body, 'competitionId')
  const one = competitionOf(ask, competitionId)
  // A competition without a start of registration is never open, since no time reaches Infinity.
  // Without an end, it stays open once started.
  const isOpen = ask.now >= (one.registBegin ?? Infinity) && ask.now <= (one.registEnd ?? Infinity)
  const before = registrationOf(ask, competitionId)
  // A waiting or approved registration blocks a second one; after a rejection or withdrawal the
  // member may try again.
  if (!isOpen || (before && before.reviewStatus < 2)) throw new Refusal(CODES.status, 'not now')
  const { registrations } = ask.state.match
  // The old record goes back to waiting and loses its note. A second record would be hidden behind
  // the first, because registrationOf takes the first match.
  if (before) Object.assign(before, { reviewStatus: 0, note: null })
  else registrations.push({ memberId: ask.member.id, competitionId, reviewStatus: 0, note: null })
  return { competitionId, reviewStatus: 0 }
}

function withdraw(ask: MemberAsk) {
  const { competitionId } = required(ask.query, 'competitionId')
  const own = registrationOf(ask, competitionId)
  // Both waiting and approved registrations can be withdrawn. The record stays with status 3,
  // which drops it from the number of participants.
  if (!own || own.reviewStatus > 1) throw new Refusal(CODES.status, 'not registered')
  own.reviewStatus = 3
  return {}
}

const author = ({ state }: MemberAsk, { memberId }: Works) => {
  const found = state.account.members.find(({ id }) => id === memberId)
  // Gives undefined if the author isn't among the members, and callers must allow for that.
  return found && { id: found.id, fullName: found.fullName, organization: found.organization }
}

const prizeOf = (ask: MemberAsk, works: Works) =>
  competitionOf(ask, works.competitionId).competitionPrizes.find(({ id }) => id === works.prizeId)

/**
 * The prize is looked up only for a finished competition, so whatever builds on the card shows
 * null until then. Views and praise are the starting figure plus the size of the set: 120 and 3
 * viewers make 123.
 */
function card(ask: MemberAsk, works: Works) {
  const { id, name, coverPath, competitionId, viewed, viewers, praised, praisers } = works
  const { name: title, isFinish } = competitionOf(ask, competitionId)
  const by = author(ask, works)
  const prize = isFinish ? prizeOf(ask, works) : undefined
  return {
    id,
    name,
    coverPath,
    member: by && { id: by.id, fullName: by.fullName },
    competitionInfo: { name: title, isFinish },
    competitionPrize: prize ? { id: prize.id, name: prize.name } : null,
    browseTotal: viewed + viewers.size,
    praiseTotal: praised + praisers.size,
  }
}

/**
 * Relies on each entry's stage being one of its competition's processes; the assertion hides a
 * mismatch until a field is read.
 */
const stageOf = (ask: MemberAsk, works: Works, { stageId }: Entry) =>
  competitionOf(ask, works.competitionId).competitionProcesses.find(({ id }) => id === stageId)!

/**
 * One approved entry is enough, even if a later one still waits or was rejected.
 */
const isPublic = ({ entries }: Works) => entries.some(({ review }) => review === 1)

/**
 * Sort keys, all used in descending order: latest entry, most viewed, most praised. The first
 * needs at least one entry, which isPublic has ensured by the time findWorks sorts.
 */
const ORDERS: Record<string, (works: Works) => number> = {
  1: ({ entries }) => entries.at(-1)!.createTime,
  2: ({ viewed, viewers }) => viewed + viewers.size,
  3: ({ praised, praisers }) => praised + praisers.size,
}

function findWorks(ask: MemberAsk) {
  const { query } = ask
  required(query, 'page', 'pageSize')
  const { competitionId, typeId, processId, isRecommended, orderType = '1' } = query
  const order = ORDERS[orderType]
  // An unknown order is a Fault, not a Refusal, unlike the checks on what a member may do.
  if (!order) throw new Fault(`no order "${orderType}"`)
  // Each filter is skipped if its parameter is missing or empty. The stage filter looks through
  // all entries, so a works that has moved on is still found under its earlier stages.
  const found = ask.state.match.works
    .filter(isPublic)
    .filter((one) => !competitionId || one.competitionId === competitionId)
    .filter((one) => !typeId || one.typeId === typeId)
    .filter((one) => !processId || one.entries.some(({ stageId }) => stageId === processId))
    .filter((one) => !isRecommended || one.isRecommended)
    .toSorted((one, other) => order(other) - order(one))
  return paged(
    found.map((one) => card(ask, one)),
    query,
  )
}

/**
 * Null without marks, which avoids dividing by zero and keeps "no marks" apart from an average of
 * 0. Marks of 850 and 905 average 877.5 and give 878.
 */
const average = (marks: Map<string, number>) =>
  marks.size
    ? Math.round([...marks.values()].reduce((sum, one) => sum + one, 0) / marks.size)
    : null

function worksDetail(ask: MemberAsk) {
  const works = worksOf(ask, ask.params.id)
  const { id: who } = ask.member
  // Added before the card is built, so the total already includes this reader.
  works.viewers.add(who)
  const entry = works.entries.at(-1)!
  const { competitionTypes } = competitionOf(ask, works.competitionId)
  // A member has an assignment only for certain works; for other readers worksJury is null.
  const jury = ask.state.match.jury.find((one) => one.memberId === who && one.worksId === works.id)
  return {
    ...card(ask, works),
    haveClick: works.praisers.has(who) ? 1 : null,
    fileType: works.fileType,
    fileId: works.fileId,
    competitionType: competitionTypes.find(({ id }) => id === works.typeId) ?? null,
    createTime: entry.createTime,
    organization: author(ask, works)?.organization ?? null,
    description: works.description,
    competitionProcess: stageOf(ask, works, entry),
    processWorks: { id: entry.id, audienceScore: average(entry.marks) },
    memberScoreRecord: entry.marks.has(who) ? { score: entry.marks.get(who) } : null,
    worksJury: jury ? { id: jury.id, score: jury.score } : null,
  }
}

/** The stages that the entry has been in. */
const progress = (ask: MemberAsk) => {
  const works = worksOf(ask, required(ask.query, 'worksId').worksId)
  const prize = card(ask, works).competitionPrize
  // Entries keep their stored order. The prize appears on the last stage alone, and as it comes
  // from the card, only once the competition is finished.
  return works.entries.map((entry) => {
    const competitionProcess = stageOf(ask, works, entry)
    const { id, result, totalScore } = entry
    return {
      id,
      result,
      totalScore,
      competitionProcess,
      competitionPrize: competitionProcess.isLast ? prize : null,
    }
  })
}

function praise(ask: MemberAsk) {
  const { praisers } = worksOf(ask, ask.params.id)
  // Praise can be given once and not taken back; a second try is refused rather than ignored.
  if (praisers.has(ask.member.id)) throw new Refusal(CODES.praised, 'praised before')
  praisers.add(ask.member.id)
  return {}
}

/** A mark in hundredths, on the stage's own scale. */
function readMark(text: string, isHundred: unknown): number {
  const score = Number(text)
  // The top is 10000 on the hundred scale and 1000 otherwise, so 875 means 8.75 of 10. The text
  // "8.75" isn't a whole number and throws.
  if (!Number.isInteger(score) || score < 0 || score > (isHundred ? 10_000 : 1000))
    throw new Fault(`a mark of "${text}"`)
  return score
}

function markAsAudience(ask: MemberAsk) {
  const { businessId, score } = required(ask.query, 'businessId', 'score')
  // businessId is the id of an entry, not of a works, so the owner is found through its entries.
  // That search also guarantees the lookup of the entry further down.
  const works = ask.state.match.works.find(({ entries }) =>
    entries.some(({ id }) => id === businessId),
  )
  if (!works) throw missing()
  if (works.memberId === ask.member.id) throw new Refusal(CODES.status, 'an own entry')
  const entry = works.entries.find(({ id }) => id === businessId)!
  const stage = stageOf(ask, works, entry)
  // Refusals run from the stage's rules to the member's own mark, so a finished stage answers
  // "over" even to someone who has marked.
  if (!stage.requireAudience) throw new Refusal(CODES.noAudience, 'the jury alone')
  if (stage.isFinish) throw new Refusal(CODES.tooLate, 'over')
  if (entry.marks.has(ask.member.id)) throw new Refusal(CODES.marked, 'marked before')
  // readMark throws before set is called, so a bad mark isn't recorded and the member can try
  // again.
  entry.marks.set(ask.member.id, readMark(score, stage.jurySys))
  return {}
}

function markAsJury(ask: MemberAsk) {
  const { businessId, score, judgesOnce } = required(ask.query, 'businessId', 'score', 'judgesOnce')
  // Here businessId is the id of a jury assignment. Matching the member as well makes a
  // colleague's assignment look like an unknown one.
  const own = ask.state.match.jury.find(
    (one) => one.id === businessId && one.memberId === ask.member.id,
  )
  if (!own) throw missing()
  const works = worksOf(ask, own.worksId)
  // The assignment names a works, not an entry, so the stage of the latest entry decides whether
  // marking is still open and which scale applies.
  const stage = stageOf(ask, works, works.entries.at(-1)!)
  if (stage.isFinish) throw new Refusal(CODES.tooLate, 'over')
  // Tested against null because 0 is a valid mark. Unless judgesOnce is 1, a new mark replaces the
  // old one.
  if (judgesOnce === '1' && own.score !== null) throw new Refusal(CODES.marked, 'marked before')
  own.score = readMark(score, stage.jurySys)
  return {}
}

/**
 * An empty or missing search text matches everything. Otherwise it must occur in at least one of
 * the names, with the same case.
 */
const has = (text: string | undefined, ...names: string[]) =>
  !text || names.some((name) => name.includes(text))

function assignments(ask: MemberAsk) {
  const { name, isScored } = ask.query
  required(ask.query, 'page', 'pageSize')
  const rows = ask.state.match.jury
    .filter(({ memberId }) => memberId === ask.member.id)
    .filter(({ score }) => !isScored || (score !== null) === (isScored === '1'))
    .map((one) => {
      const { id, name: title, member: by, competitionInfo } = card(ask, worksOf(ask, one.worksId))
      const worksJury = { id: one.id, score: one.score }
      return { worksInfo: { id, name: title }, worksJury, member: by, competitionInfo }
    })
    .filter(({ worksInfo, competitionInfo }) => has(name, worksInfo.name, competitionInfo.name))
  return paged(rows, ask.query)
}

/** 1 has a prize, 2 takes part, 3 waits for a review, 4 was rejected. */
function standing(ask: MemberAsk, works: Works): string {
  const { review } = works.entries.at(-1)!
  // Review comes first: a works whose latest entry isn't approved is 3 or 4, whatever it reached
  // before. The digits are strings, as they are compared with the query's status.
  if (review !== 1) return review === 0 ? '3' : '4'
  // A winner stays at 2 until the competition is finished, because the card withholds the prize.
  return card(ask, works).competitionPrize ? '1' : '2'
}

/** Everybody's works, unless the member asks for their own. */
function handedIn(ask: MemberAsk) {
  const { name, status, mySelf } = ask.query
  required(ask.query, 'page', 'pageSize')
  const rows = ask.state.match.works
    .filter(({ memberId }) => mySelf !== 'Y' || memberId === ask.member.id)
    .filter((one) => !status || status === '0' || standing(ask, one) === status)
    .map((one) => {
      // The marks are dropped so that the answer doesn't carry who gave which mark.
      const { marks: _, ...processWorks } = one.entries.at(-1)!
      const competitionProcess = stageOf(ask, one, one.entries.at(-1)!)
      return { ...card(ask, one), processWorks, competitionProcess }
    })
    .filter((one) => has(name, one.name, one.competitionInfo.name))
  return paged(rows, ask.query)
}

function ownCompetitions(ask: MemberAsk) {
  const { status } = ask.query
  return ask.state.match.competitions.flatMap((one) => {
    const own = registrationOf(ask, one.id)
    if (!own || own.reviewStatus > 1) return []
    // Status 2 keeps competitions whose currentStatus is 3, and any other non-empty status keeps
    // the rest. Status 1 with currentStatus 3 compares false with true, so that one is left out.
    const isWanted = !status || (status === '2') === (one.currentStatus === 3)
    if (!isWanted) return []
    const { id, name, coverPath, holdName, competitionBegin, competitionEnd, isFinish } = one
    const works = ask.state.match.works.filter(
      (work) => work.competitionId === id && work.memberId === ask.member.id,
    )
    // After the finish: 5 with a prize, 4 with works but no prize, 3 with nothing handed in.
    // Before it: 2 with works, 1 without. Prizes are looked up directly here, but the result is
    // used only if isFinish is set.
    const ended = works.some((work) => prizeOf(ask, work)) ? 5 : works.length ? 4 : 3
    const registered = works.length ? 2 : 1
    const competitionRegist = { status: isFinish ? ended : registered }
    const shown = { id, name, coverPath, holdName, competitionBegin, competitionEnd }
    return { ...shown, isFinish, competitionRegist }
  })
}

function ownStages(ask: MemberAsk) {
  const one = competitionOf(ask, required(ask.query, 'competitionId').competitionId)
  const own = ask.state.match.works.filter(
    ({ competitionId, memberId }) => competitionId === one.id && memberId === ask.member.id,
  )
  // Starts from the stages, not from the entries, so a stage the member didn't reach is still
  // listed, with an empty processWorksList.
  return one.competitionProcesses.map((stage) => ({
    ...stage,
    processWorksList: own.flatMap((works) => {
      const entry = works.entries.find(({ stageId }) => stageId === stage.id)
      // An empty array makes flatMap leave this works out of the stage.
      if (!entry) return []
      const { id, name, browseTotal, praiseTotal, competitionPrize } = card(ask, works)
      const { marks: _, ...shown } = entry
      return {
        ...shown,
        worksInfo: { id, name, browseTotal, praiseTotal },
        competitionType: one.competitionTypes.find((type) => type.id === works.typeId) ?? null,
        competitionPrize: stage.isLast ? competitionPrize : null,
      }
    }),
  }))
}

const BANNERS: [name: string, url: string, scene: Parameters<typeof cover>[0], pcOnly?: true][] = [
  ['安全生产金点子大赛', '#/match/detail/match-1', 'shield'],
  ['往届优秀作品回顾', 'https://example.com/works', 'trophy'],
  ['赛事百科', 'http://example.com/guide', 'books'],
  ['作品上传说明', '#/match/detail/match-2', 'laptop', true],
]

/**
 * Repeats the four templates three times. The second argument of cover is 2 for places 0 to 3 and
 * 8 to 11 and 1 for 4 to 7, so each template appears with both. The fourth, marked pcOnly, gets
 * publishClient 1.
 */
const banners = () =>
  Array.from({ length: 12 }, (_, place) => {
    const [name, url, scene, pcOnly] = BANNERS[place % BANNERS.length]!
    return {
      id: `match-banner-${place + 1}`,
      name,
      url,
      picturePath: cover(scene, place % 8 < 4 ? 2 : 1),
      publishClient: pcOnly ? 1 : 0,
    }
  })

const api = '/api/v1/microclass'
const exam = '/api/v1/exam/research-answer-record/front/submit'

export const routes: Route[] = [
  member('GET', `${api}/competition/front`, (ask) => {
    required(ask.query, 'page', 'pageSize')
    return paged(competitionCards(ask), ask.query)
  }),
  member('GET', `${api}/competition-banner/find`, banners),
  member('GET', `${api}/competition/detail/:id`, detail),
  member('POST', `${api}/competition-regist`, register),
  member('GET', `${api}/competition-regist/cancel`, withdraw),
  member('GET', `${api}/competition/personal-center`, ownCompetitions),
  member('GET', `${api}/competition-process/personal-center`, ownStages),

  member('GET', `${api}/works-front/front/find`, findWorks),
  member('GET', `${api}/works-front/prize-works`, (ask) => {
    const { id, isFinish } = competitionOf(ask, required(ask.query, 'competitionId').competitionId)
    const won = ask.state.match.works.filter((one) => one.competitionId === id && one.prizeId)
    // Winners are held back until the finish; before that the answer is an empty list, not a
    // refusal.
    return isFinish ? won.map((one) => card(ask, one)) : []
  }),
  member('GET', `${api}/works-front/find-relevant-works`, (ask) => {
    const { processId, worksId } = required(ask.query, 'processId', 'worksId', 'page', 'pageSize')
    const { typeId } = ask.query
    // Finds other public works of the same type that were in the given stage. A works without a
    // type counts as an empty typeId, so an empty parameter finds the untyped ones.
    const found = ask.state.match.works.filter(
      (one) =>
        one.id !== worksId &&
        isPublic(one) &&
        (one.typeId ?? '') === typeId &&
        one.entries.some(({ stageId }) => stageId === processId),
    )
    return paged(
      found.map((one) => card(ask, one)),
      ask.query,
    )
  }),
  member('GET', `${api}/works-front/:id`, worksDetail),
  member('PUT', `${api}/works-front/praise/:id`, praise),
  member('GET', `${api}/works/progress`, progress),
  member('GET', `${api}/works/find`, handedIn),
  member('GET', `${api}/works/getWorksId`, (ask) => {
    const { processWorksId } = required(ask.query, 'processWorksId')
    const works = ask.state.match.works.find(({ entries }) =>
      entries.some(({ id }) => id === processWorksId),
    )
    // An unknown entry id gives null here, where lookups through worksOf refuse with 404.
    return works?.id ?? null
  }),
  member('GET', `${api}/works/getProcessIds`, (ask) =>
    worksOf(ask, required(ask.query, 'worksId').worksId).entries.map(({ id }) => id),
  ),
  member('GET', `${api}/works/member-mark-score`, markAsAudience),

  member('GET', `${api}/works-jury/my-review-works`, assignments),
  member('GET', `${api}/works-jury/mark-score`, markAsJury),
  member('POST', exam, (ask) => submitSheet(ask)),
  member('PUT', `${exam}/:id`, (ask) => submitSheet(ask, ask.params.id)),
]
