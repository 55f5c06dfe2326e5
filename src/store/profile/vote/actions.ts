import { voteAPI } from '@/api/vote'
import { type Fields, http } from '@/commons/network/http'
import type { Id, Page } from '../../records'
import type { Context } from '../../types'

export interface VoteRecord {
  id: Id
  name: string
  title?: string
  /** 1 waits for the member's own vote, 3 open, 4 over. */
  status?: number
  statusName?: string
  publishMember?: { id?: Id; fullName?: string } | null
  joinNumber?: number | null
  endTime?: number | null
  /** 1: may be taken off the list of those who vote. */
  ismove?: number
}

export interface VoteQuestion {
  content: string
  /** 1 single choice; 2 to 4 at most so many; 0 as many as one likes. */
  maxChoice: number
  questionAttrs: { value: string }[]
}

/** As somebody reads or answers it. */
export interface ShownQuestion {
  id?: Id
  /** 1 single choice, anything else multiple choice. */
  type: number
  typeTitle?: string
  content: string
  selectText?: string
  maxChoice?: number
  questionAttrs?:
    | {
        name: string
        /** May hold markup. */
        value: string
        selectPercent?: number | null
        selectCount?: number | null
      }[]
    | null
  answer?: string | string[]
}

export interface VotePaper {
  id?: Id
  title?: string
  participantsNum?: number | null
  questions?: ShownQuestion[] | null
}

export interface WrittenVote {
  id?: Id
  name: string
  endTime: number
  questions: VoteQuestion[]
}

const behind = (address: string, id: Id) => address + encodeURIComponent(id)

/** A form would repeat its field for each element of a list. */
const formOf = (fields: Fields): Fields =>
  Object.fromEntries(
    Object.entries(fields).map(([name, value]) => [
      name,
      typeof value === 'object' && value ? JSON.stringify(value) : value,
    ]),
  )

/** Those of a class, as their publishers see them. */
export const getVoteList = (_: Context, query: Fields): Promise<Page<VoteRecord>> =>
  http.get(voteAPI().voteList, query)

/** Those that a trainee may answer. */
export const getStatyVoteList = (_: Context, query: Fields): Promise<Page<VoteRecord>> =>
  http.get(voteAPI().statyVoteList, query)

export const createVote = (_: Context, vote: Fields): Promise<unknown> =>
  http.post(voteAPI().createVote, formOf(vote))

export const getVoteDetail = (_: Context, id: Id): Promise<WrittenVote> =>
  http.get(behind(voteAPI().updateVote, id))

export const updateVote = (
  _: Context,
  { id, options }: { id: Id; options: Fields },
): Promise<unknown> => http.put(behind(voteAPI().updateVote, id), formOf(options))

/** Only the id goes along, whatever record is given. */
export const endVote = (_: Context, { id }: { id: Id }): Promise<unknown> =>
  http.put(behind(`${voteAPI().endVote}/`, id), { id })

export const deleteVotelist = (_: Context, id: Id): Promise<unknown> =>
  http.delete(behind(voteAPI().updateVote, id))

export const getsummaryDetail = (_: Context, query: Fields): Promise<VotePaper> =>
  http.get(voteAPI().summaryDetail, query)

export const getUserRecord = (_: Context, query: Fields): Promise<unknown> =>
  http.get(voteAPI().userRecord, query)

export const getUserRecordDetail = (_: Context, query: Fields): Promise<VotePaper> =>
  http.get(voteAPI().userRecordDetail, query)

/** The questions to answer. */
export const getanswerQuestion = (_: Context, query: Fields): Promise<VotePaper> =>
  http.get(voteAPI().answerQuestion, query)

export const postSubmitVote = (_: Context, answers: Fields): Promise<unknown> =>
  http.post(voteAPI().submitVote, formOf(answers))
