/*
 * Reads one page of the comments filed under an object and resolves with its rows, which listOf
 * takes from the answer.
 */
import commentAPI from '@/api/comment'
import { http } from '@/commons/network/http'
import { type Id, type Listed, listOf } from '../records'
import type { CommentRecord, Filed } from './types'

export const askPage = (
  about: Filed & { businessId: Id },
  page: number,
  pageSize: number,
): Promise<CommentRecord[]> =>
  http
    .get<Listed<CommentRecord>>(commentAPI.commentListUrl, { ...about, page, pageSize })
    .then(listOf)
