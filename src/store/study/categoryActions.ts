/*
 * Fetches the categories, stores them and returns them, and lowers the loader whether that worked
 * or not.
 */
import { courseAPI } from '@/api/study'
import { askList } from '../askList'
import type { HttpFailure } from '@/commons/network/http'
import type { Context } from '../types'
import type { StudyState } from './store'
import type { CourseCategory } from './types'

/** Reads the organisation's categories. The caller has raised the loader. */
export async function getCourseCategory({
  state,
  commit,
}: Context<StudyState>): Promise<CourseCategory[]> {
  try {
    const categories = await askList<CourseCategory>(courseAPI().categoryUrl)
    state.homeLoadEndResource = true
    commit('SET_COURSE_CATEGORY', { categories })
    return categories
  } catch (failure) {
    // Callers catch the back end's message, not the failure itself, and `undefined` where the
    // answer had no body.
    throw (failure as HttpFailure).body?.message
  } finally {
    // Runs after a failure too; otherwise the caller's loader would stay up.
    commit('UNMASK')
  }
}
