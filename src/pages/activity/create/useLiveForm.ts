import { computed, watch } from 'vue'
import { asMarkup, asText } from '@/commons/html/plainText'
import { instantOf } from '@/commons/format/time'
import { stored } from '@/components/editor/markup'
import { firstMistake } from '@/components/form/firstMistake'
import { useKeptForm } from '@/components/form/useKeptForm'
import { texts } from '@/i18n'
import type { LiveSessionDetail } from '@/store/activity/genseeTypes'
import { allPages } from '@/store/allPages'
import type { Id } from '@/store/records'
import { arrivedUnheard, newIn, sentOnce } from '@/store/sentOnce'
import { settled } from '@/store/settled'
import { store } from '@/store/store'

/** A field that the session's record doesn't tell is neither shown nor sent. */
export interface LiveSessionForm {
  subject: string
  /** In milliseconds. */
  startTime: number | undefined
  /** In minutes, as typed. */
  estimateDuration: string
  genseeDesc: string
  /** "1": members of the own department may watch, people outside may. */
  viewPerson: string | undefined
  viewPersonExternal: string | undefined
  isDisplaySystem: boolean | undefined
}

const empty = (): LiveSessionForm => ({
  subject: '',
  startTime: undefined,
  estimateDuration: '',
  genseeDesc: '',
  viewPerson: '0',
  viewPersonExternal: '0',
  isDisplaySystem: true,
})

/** Some back ends send null for what is absent, and numbers for these texts. */
const known = (value: string | number | null | undefined): string | undefined =>
  value == null ? undefined : String(value)

const formOf = (live: LiveSessionDetail): LiveSessionForm => ({
  subject: live.subject,
  startTime: instantOf(live.startTime),
  estimateDuration: String(live.estimateDuration ?? ''),
  genseeDesc: asText(live.genseeDesc ?? ''),
  viewPerson: known(live.viewPerson),
  viewPersonExternal: known(live.viewPersonExternal),
  isDisplaySystem: live.isDisplaySystem == null ? undefined : live.isDisplaySystem === 1,
})

/** The one time that is sent as a text: by the platform's clock, wherever the phone is. */
const platformTime = (time?: number): string =>
  time ? new Date(time + 8 * 3_600_000).toISOString().slice(0, 19).replace('T', ' ') : ''

/** What the member fills in for a new live session, or changes of one that there is. */
export function useLiveForm(id: string | undefined) {
  let loaded = empty()
  let description: string | null | undefined

  async function read(): Promise<LiveSessionForm> {
    const live = await store.dispatch('getGenseeDetailDatas', { id: id! })
    description = live.genseeDesc
    loaded = formOf(live)
    return loaded
  }
  const source = id ? { read } : {}
  const kept = useKeptForm('live session', () => [id ?? 'new'], empty(), source)
  const { form: formData, status } = kept
  const isPast = () => formData.startTime !== undefined && formData.startTime < Date.now()
  watch(status, (now) => {
    // What was kept may have waited for longer than its session.
    if (!now && !id && isPast()) formData.startTime = undefined
  })

  const changes = computed((): Partial<LiveSessionForm> => {
    const names = Object.keys(loaded) as (keyof LiveSessionForm)[]
    const changed = names.filter((name) => status.value === '' && formData[name] !== loaded[name])
    return Object.fromEntries(changed.map((name) => [name, formData[name]]))
  })

  /** What keeps the form from being sent. */
  function mistake(): string {
    const words = texts.programmeStrings.create
    const { subject, startTime, estimateDuration, viewPerson, viewPersonExternal } = formData
    const duration = estimateDuration.trim()
    const viewers = [viewPerson, viewPersonExternal]
    const hasNobody = viewers.every((one) => one !== undefined && one !== '1')
    // A session made elsewhere may have an audience of its own kind.
    const isLate = isPast() && (!id || 'startTime' in changes.value)
    const isKept = id && !('viewPerson' in changes.value || 'viewPersonExternal' in changes.value)
    return firstMistake([
      [!subject.trim(), words.createGenseeNameReqi],
      [!startTime, words.createGenseeStartTimeReqi],
      [isLate, words.startsLate],
      [!duration, words.createGenseeEstimateReqi],
      [!/^\d+$/.test(duration), words.createGenseeEstimateInputErr],
      [Number(duration) < 1, words.createGenseeEstimateNmuErr],
      [hasNobody && !isKept, words.createGenseeViewerErr],
    ])
  }

  /** As the back end takes it. Descriptions from elsewhere are markup, which stays unless it is changed. */
  function fields() {
    const { subject, startTime, estimateDuration, isDisplaySystem, genseeDesc } = formData
    const isKept = description && genseeDesc === loaded.genseeDesc
    return {
      ...formData,
      subject: subject.trim(),
      startTime: platformTime(startTime),
      estimateDuration: Number(estimateDuration),
      genseeDesc: isKept ? stored(description) : asMarkup(genseeDesc),
      isDisplaySystem: isDisplaySystem === undefined ? undefined : Number(isDisplaySystem),
    }
  }

  type Fields = ReturnType<typeof fields>

  /** The sessions that the member gives, by the ids under which they open. */
  const ownLives = async () =>
    (
      await allPages((wanted) =>
        store.dispatch('getGenseeRecordList', { ...wanted, timeOrder: 'desc' }),
      )
    ).map(({ id: own, genseeWebCast }) => ({
      id: String(genseeWebCast?.id ?? own),
      subject: genseeWebCast?.subject,
    }))
  const creation = {
    about: ['live session'],
    ...newIn(ownLives, (live, { subject }: Fields) => live.subject === subject),
  }

  async function create(record: Fields, isWanted: () => boolean): Promise<Id> {
    const made = await sentOnce<Fields, string[], { id: Id }>({
      ...creation,
      content: record,
      post: (requestId) => store.dispatch('establishGensee', { ...record, requestId }),
      isWanted,
    })
    return made!.id
  }

  async function edit(record: Fields): Promise<Id> {
    const wanted = JSON.stringify({ ...formData, subject: record.subject })
    await settled(
      () => store.dispatch('editGensessById', { ...record, id: id! }),
      async () => JSON.stringify({ ...formData, ...(await read()) }) === wanted,
    )
    return id!
  }

  /** A session that was sent before the app closed, and of which nobody has heard. */
  const earlier = () => arrivedUnheard<Fields, string[], { id: Id; subject?: string }>(creation)

  return { ...kept, mistake, fields, post: id ? edit : create, earlier }
}
