import { shallowRef } from 'vue'
import { HeldBack, toast } from '@/commons/screen/feedback'
import { useSending } from '@/components/form/useSending'
import { texts } from '@/i18n'
import type { ClassStudentRecord } from '@/store/profile/trainTypes'
import { allPages } from '@/store/allPages'
import { type Id, sameId } from '@/store/records'
import { settled } from '@/store/settled'
import { store } from '@/store/store'
import type { TextQuestion } from './AskText.vue'

interface Audit {
  classId: Id
  decided: () => unknown
  /**
   * Some may have been decided all the same, such as those for whom there were places, or by somebody else:
   * `now` has them as they are. `changed` has these as they were shown, and whoever has withdrawn.
   */
  failed: (now: ClassStudentRecord[], changed: ClassStudentRecord[]) => unknown
}

/** Decides about enrolments: 2 passes them, 3 refuses them with a reason. */
export function useAudit({ classId, decided, failed }: Audit) {
  const question = shallowRef<TextQuestion>()
  const { isSending, send } = useSending()

  async function readNamed(
    rows: ClassStudentRecord[],
    fullName?: string,
  ): Promise<ClassStudentRecord[]> {
    const all = await allPages<ClassStudentRecord>((wanted) =>
      store.dispatch('getProfileTrainEnlists', { ...wanted, classId, fullName }),
    )
    return all.filter(({ id }) => rows.some((row) => sameId(row.id, id)))
  }

  /** A single one is looked for by its name first, as a class may be large. Some back ends search another name. */
  async function read(rows: ClassStudentRecord[]): Promise<ClassStudentRecord[]> {
    const found = rows.length === 1 ? await readNamed(rows, rows[0]!.member.fullName) : []
    return found.length ? found : readNamed(rows)
  }

  async function decide(
    rows: ClassStudentRecord[],
    status: 2 | 3,
    auditReason = '',
  ): Promise<boolean> {
    const { toast: said, changed } = texts.profileStrings.train
    const body = { ids: rows.map(({ id }) => id).join(','), status, auditReason }
    const wasRefused = status === 3 && rows.some((row) => row.status === 3)
    /** A reason that is written anew leaves the status as it was. */
    const isDecided = (one: ClassStudentRecord) =>
      one.status === status && (!wasRefused || (one.auditReason ?? '').trim() === auditReason)
    let now = rows
    const isChanged = (row: ClassStudentRecord) =>
      !now.some((one) => sameId(one.id, row.id) && one.status === row.status)
    const isDone = await send(async () => {
      now = await read(rows)
      // Somebody else may have taken them in: what was decided about a former state isn't meant for this one.
      if (rows.some(isChanged)) {
        question.value = undefined
        throw new HeldBack(changed)
      }
      await settled(
        () => store.dispatch('putTrainAudit', body),
        async () => {
          now = await read(rows)
          return now.length === rows.length && now.every(isDecided)
        },
      )
    }, said.msg14)
    if (isDone) {
      void toast(said.msg13)
      decided()
    } else failed(now, rows.filter(isChanged))
    return isDone
  }

  function submitHandler(
    rows: ClassStudentRecord[],
    status: 2 | 3,
    message = texts.profileStrings.train.msg2,
  ): void {
    const { toast: said, msgTitle1 } = texts.profileStrings.train
    if (!rows.length) return void toast(said.msg6)
    if (status === 2) return void decide(rows, 2)
    question.value = {
      title: msgTitle1,
      message,
      max: 100,
      needed: said.msg12,
      answer: (reason) => decide(rows, 3, reason),
    }
  }
  return { question, isSending, decide, submitHandler }
}
