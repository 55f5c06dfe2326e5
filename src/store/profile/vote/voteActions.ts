import { voteAPI } from '@/api/vote'
import { addressOf } from '../../addressOf'
import type { Time } from '@/commons/format/time'
import type { Markup } from '@/commons/html/plainText'
import { type Fields, http } from '@/commons/network/http'
import { existing } from '../../existing'
import { FOR_GOOD, createOwnDeeds } from '../../own/ownDeeds'
import { type Id, type Page, listOf } from '../../records'

export interface VoteRecord {
  id: Id
  name?: string
  title?: string
  /** 1 waits for an answer, 3 answered, 4 over. */
  status?: number
  statusName?: string
  publishMember?: { id?: Id; fullName?: string } | null
  joinNumber?: number | null
  endTime?: Time
  /** 1: the member may delete it. */
  ismove?: number
}

export interface VoteOption {
  /** Its key. */
  name: string
  /** Its text, perhaps with markup. */
  value: string
  selectCount?: number | null
  /** Share of the votes. */
  selectPercent?: number | null
}

export interface VoteQuestion {
  id: Id
  /** 1 is a single choice. */
  type: number
  /** How many options may be chosen; 0 is any number. */
  maxChoice?: number
  /** A hint that says the same in words. */
  selectText?: string | null
  content: string
  questionAttrs: VoteOption[]
  /** What the member chose: keys joined by commas. */
  answer?: string
}

/** A vote with its questions; with figures once the member may see them. */
export interface VotePaper {
  id: Id
  title?: string
  endTime?: Time
  participantsNum?: number
  questions: VoteQuestion[]
}

/** A question as its author writes it; its options are sent as markup. */
export interface WrittenQuestion<Option = string> {
  content: string
  /** 1 single choice; 2 to 4 at most so many; 0 any number. */
  maxChoice: number
  questionAttrs: { value: Option }[]
}

export interface WrittenVote<Option = string> {
  name: string
  endTime: number
  questions: WrittenQuestion<Option>[]
}

/** A form would repeat its field for each question. */
const formOf = ({ questions, ...rest }: WrittenVote<Markup> & Fields): Fields => ({
  ...rest,
  questions: JSON.stringify(questions),
})

/** Keys may come as numbers, and what was chosen as one key or a list. */
const readPaper = (paper: VotePaper): VotePaper => ({
  ...existing(paper),
  questions: listOf(paper.questions).map((question) => ({
    ...question,
    questionAttrs: listOf(question.questionAttrs).map((option) => ({
      ...option,
      name: String(option.name),
    })),
    answer: String(question.answer ?? ''),
  })),
})

/** For those who publish. */
export const getVoteList = (_: unknown, query: Fields): Promise<Page<VoteRecord>> =>
  http.get(voteAPI().voteList, query)

/** For those who answer. */
export const getStatyVoteList = (_: unknown, query: Fields): Promise<Page<VoteRecord>> =>
  http.get(voteAPI().statyVoteList, query)

export const createVote = (
  _: unknown,
  form: WrittenVote<Markup> & { classId: Id; requestId?: string },
): Promise<unknown> => http.post(voteAPI().createVote, formOf({ ...form }))

export async function getVoteDetail(_: unknown, id: Id): Promise<WrittenVote> {
  const vote = existing(await http.get<WrittenVote>(addressOf(voteAPI().updateVote, id)))
  return {
    ...vote,
    questions: listOf(vote.questions),
  }
}

export const updateVote = (
  _: unknown,
  { id, options }: { id: Id; options: WrittenVote<Markup> },
): Promise<unknown> => http.put(addressOf(voteAPI().updateVote, id), formOf({ ...options }))

export const endVote = (_: unknown, vote: { id: Id }): Promise<unknown> =>
  http.put(addressOf(voteAPI().endVote, vote.id), { ...vote })

export const deleteVotelist = (_: unknown, id: Id): Promise<unknown> =>
  http.delete(addressOf(voteAPI().voteDel, id))

export const getsummaryDetail = (_: unknown, query: Fields): Promise<VotePaper> =>
  http.get<VotePaper>(voteAPI().summaryDetail, query).then(readPaper)

export const getUserRecord = (_: unknown, query: Fields): Promise<unknown> =>
  http.get(voteAPI().userRecord, query)

export const getUserRecordDetail = (_: unknown, query: Fields): Promise<VotePaper> =>
  http.get<VotePaper>(voteAPI().userRecordDetail, query).then(readPaper)

/** By question: nobody votes twice, also where the server keeps the answers to itself. */
const votes = createOwnDeeds<Record<Id, string[]>>('vote', FOR_GOOD)

export async function getanswerQuestion(
  _: unknown,
  query: Fields & { voteId: Id },
): Promise<VotePaper> {
  const paper = await http.get<VotePaper>(voteAPI().answerQuestion, query).then(readPaper)
  const own = votes.of(query.voteId)
  const answerOf = ({ id, answer }: VoteQuestion) => answer || (own?.[id]?.join() ?? '')
  return {
    ...paper,
    questions: paper.questions.map((one) => ({ ...one, answer: answerOf(one) })),
  }
}

export async function postSubmitVote(
  _: unknown,
  form: { voteId: Id; answers: string },
): Promise<void> {
  await http.post(voteAPI().submitVote, form)
  votes.note(form.voteId, JSON.parse(form.answers))
}
