import { useRouter } from 'vue-router'
import qrCode from '@/commons/links/qrCode'
import { scannedAttendance } from '@/commons/links/scannedAttendance'
import { toast } from '@/commons/screen/feedback'
import { loadTexts, texts } from '@/i18n'
import { type Id, sameId } from '@/store/records'
import { staying } from '@/store/staying'
import { store } from '@/store/store'
import { readCode } from './scannedCode'
import { stateRoute } from './routes'

/** Signs in and reports in by scanned codes, from a screen of the class. */
export function useScan(classId: () => Id, reload: () => unknown) {
  const router = useRouter()

  /** `expected` is the sign-in whose own button was tapped: no other code counts then. */
  function scan(expected?: Id): void {
    const isHere = staying()
    const take = (text: string) => isHere() && handle(text.trim(), expected, isHere)
    // A code that was typed goes the way of a scanned one.
    qrCode.qrSign(take, take)
  }

  /** What was scanned on the home page. */
  async function takeScanned(): Promise<void> {
    const text = scannedAttendance()
    if (!text) return
    const isHere = staying()
    await loadTexts().catch(() => {})
    if (isHere()) handle(text.trim(), undefined, isHere)
  }

  function handle(text: string, expected: Id | undefined, isHere: () => boolean): void {
    const { idIsNotTheSame, errorQr, signupSuc, signupFailed } = texts.trainStrings.signup.msg
    const code = readCode(text, classId())
    // An answer may have got lost after the back end had counted: the list knows.
    const failed = () => void reload()
    if (code.kind === 'unreadable') void toast(errorQr)
    else if (code.kind === 'report') {
      const cb = (_: false, answer: unknown) => {
        const isTaken = Number(answer) === 1
        void toast(isTaken ? signupSuc : signupFailed, 3000, 'middle')
        if (isTaken) void reload()
      }
      void store.dispatch('qrReport', { classId: code.classId, cb, failed })
    } else if (code.kind === 'sign') {
      const { signId, timeStamp } = code
      if (expected !== undefined && !sameId(expected, signId)) {
        return void toast(idIsNotTheSame, 3000, 'middle')
      }
      void store.dispatch('qrSign', {
        signId,
        classId: code.classId,
        timeStamp,
        failed,
        cb(_, detail) {
          if (!detail?.id) return void toast(signupFailed, 3000, 'middle')
          if (isHere()) void router.push(stateRoute('sign', detail.id, code.classId))
        },
      })
    }
  }

  return { scan, takeScanned }
}
