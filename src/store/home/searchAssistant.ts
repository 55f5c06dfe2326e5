/*
 * Serves the spoken assistant of the search; the store loads it lazily, and each export is an
 * action there. Voice results, configuration, access token and bot category are fetched, committed
 * to the search state and also returned. A dialogue turn and an action request only hand their
 * reply back and leave the state alone.
 */
import { indexApi } from '@/api/home'
import { type Fields, http } from '@/commons/network/http'
import type { Context } from '../types'
import type { SearchState } from './searchState'
import type { AssistantReply, Resources } from './searchTypes'

type SearchContext = Context<SearchState>

/** What the platform has for a spoken request. */
export async function voicerequset({ commit }: SearchContext, wanted: Fields): Promise<Resources> {
  const found = await http.get<Resources>(indexApi().viocesearch, wanted)
  // Comes after the await, so a failed request rejects and leaves the earlier results in the
  // state.
  commit('SEARCH_VOICE_REQUEST', found)
  return found
}

/** One turn of the dialogue. */
export async function unitService(_: SearchContext, said: Fields): Promise<AssistantReply> {
  // The turn goes out as a JSON body.
  return http.post(indexApi().unitServiceAPI, said, { encoding: 'json' })
}

export async function unitConfig({ commit }: SearchContext, wanted?: Fields): Promise<object> {
  const config = await http.get<object>(indexApi().unitConfig, wanted)
  commit('SEARCH_UNIT_CONFIG', config)
  return config
}

export async function getAccessToken(
  { commit }: SearchContext,
  wanted?: Fields,
): Promise<{ accessToken: string }> {
  const reply = await http.get<{ accessToken: string }>(indexApi().getAccessToken, wanted)
  // The state keeps only the token string, while the caller gets the whole reply.
  commit('SEARCH_ACCESS_TOKEN', reply.accessToken)
  return reply
}

export async function getBotCategory({ commit }: SearchContext, wanted?: Fields): Promise<unknown> {
  const category = await http.get(indexApi().botCategory, wanted)
  commit('SEARCH_BOT_CATEGORy', category)
  return category
}

/** Asks the separate service for actions; nothing where the deployment names none. */
export async function assistantActionQuest(_: SearchContext, wanted: Fields): Promise<unknown> {
  const { assistantAction } = indexApi()
  // Without an address no request is made and the action resolves to undefined, which callers have
  // to expect.
  return assistantAction ? http.get(assistantAction, wanted) : undefined
}
