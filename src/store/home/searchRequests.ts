/*
 * Turns a search by text or hot topic into one GET request. `sources` says for each kind which
 * address to use, which fields go first and under which name the text is sent; `queryOf` writes
 * the query string from that, and `ask` fetches the page.
 */
import { indexApi } from '@/api/home'
import { http } from '@/commons/network/http'
import { logged } from '../logged'
import { type Page, pageOfRows } from '../records'
import type { Found, TextSearch } from './searchTypes'

/**
 * 'clientType=2' is written out as it stands, whereas plain `clientType` takes its value from the
 * request.
 */
type Field = keyof TextSearch | 'clientType=2'

interface Source {
  url: keyof ReturnType<typeof indexApi>
  /** Fields before the text, in their order. */
  fields: Field[]
  /**
   * Both the parameter's name and the field of `TextSearch` that the text is read from.
   */
  text: 'searchContent' | 'name' | 'subject'
}

const page: Field[] = ['page', 'pageSize']
const sources = {
  Course: {
    url: 'homeCourseSearch_URL',
    fields: [...page, 'type', 'publishClient'],
    text: 'searchContent',
  },
  Subject: {
    url: 'homeSubjectSearch_URL',
    fields: [...page, 'type', 'publishClient'],
    text: 'searchContent',
  },
  Exam: { url: 'homeExamSearch_URL', fields: [...page, 'clientType=2'], text: 'name' },
  Activity: { url: 'homeActivitySearch_URL', fields: page, text: 'name' },
  Gensee: { url: 'homeGenseeSearch_URL', fields: page, text: 'subject' },
  Class: { url: 'homeClass_URL', fields: page, text: 'name' },
  Question: { url: 'homeQuestionSearch_URL', fields: page, text: 'name' },
  Expert: { url: 'homeExpert_URL', fields: page, text: 'name' },
  Topic: { url: 'homeTopicExpert_URL', fields: page, text: 'name' },
  Knowledge: {
    url: 'homeKnowledgeExpert_URL',
    fields: ['orderType', 'clientType', ...page],
    text: 'name',
  },
  Match: { url: 'homeMatchSearch_URL', fields: page, text: 'name' },
} satisfies Record<string, Source>
export type SearchSource = keyof typeof sources

/** The text comes percent-encoded, so the address is written here: as a parameter it would be encoded twice. */
function queryOf({ fields, text }: Source, asked: TextSearch): string {
  // Fields left undefined are dropped, but a 0 is sent. Exams asked with page 1, pageSize 10 and
  // name 'abc' give `page=1&pageSize=10&clientType=2&name=abc`.
  const shown = fields.flatMap((field) => {
    if (field === 'clientType=2') return field
    return asked[field] === undefined ? [] : `${field}=${asked[field]}`
  })
  // Unlike the text, the topic's id is encoded here. With an id the text is not sent at all; with
  // neither, the text parameter goes out empty.
  const wanted = asked.id
    ? `topicId=${encodeURIComponent(asked.id)}`
    : `${text}=${asked[text] ?? ''}`
  return [...shown, wanted].join('&')
}

/** One page of what a text or a hot topic finds. */
export async function ask(source: SearchSource, asked: TextSearch): Promise<Page<Found>> {
  const { url } = sources[source]
  const address = `${indexApi()[url]}?${queryOf(sources[source], asked)}`
  return pageOfRows(await logged(`search of ${source}`, http.get<Page<Found>>(address)))
}
