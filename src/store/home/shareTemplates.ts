/*
 * Fetches the organisation's share templates through another action and returns them as a record
 * keyed by code.
 */
import type { ErrorBody } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import type { ShareTemplate } from '../comment/store'
import type { HomeContext } from './types'

/** The organisation's share texts by their code. */
export async function getShareTemplate({
  dispatch,
}: HomeContext): Promise<Record<string, ShareTemplate>> {
  const id = rootVm.global.currentUser?.rootOrganization?.id
  try {
    const templates = await dispatch('componentsShareTempUrl', id)
    // Of templates with the same code the last one stays.
    return Object.fromEntries(templates.map((template) => [template.code, template]))
  } catch (failure) {
    const { message } = (failure as { body?: ErrorBody }).body ?? {}
    console.warn('share templates:', message ?? failure)
    // Callers can show the message directly, and `cause` still holds the original failure.
    throw message ? new Error(message, { cause: failure }) : failure
  }
}
