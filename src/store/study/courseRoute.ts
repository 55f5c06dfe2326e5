/*
 * Turns a course request into a route and route parameters back into a request.
 */
import type { LocationQueryRaw, RouteLocationRaw, RouteParamsGeneric } from 'vue-router'
import type { Id } from '@/store/records'

interface CourseRequest {
  id: Id
  type?: number
  isRequired?: number
}

export function courseRoute(
  { id, type, isRequired }: CourseRequest,
  query?: LocationQueryRaw,
): RouteLocationRaw {
  const params = { id, type, isRequired }
  // Without a `type` the router would put `isRequired` in its place.
  if (isRequired !== undefined) params.type ??= 0
  return { name: 'course-detail-index', params, query }
}

/**
 * A `type` of 0 reads as none, but `isRequired` keeps its 0, as the string '0' is truthy: '5/0/1'
 * gives undefined and 1.
 */
export const courseRequest = (params: RouteParamsGeneric): CourseRequest => ({
  id: String(params.id),
  type: Number(params.type) || undefined,
  isRequired: params.isRequired ? Number(params.isRequired) : undefined,
})
