/*
 * Reads what a certificate says, fills its template and holds the result in `opened` for the
 * screen. `open` calls `read` for the details and the template, lets `readable` turn codes and
 * times into words, and replaces `opened` as a whole, since a shallow ref doesn't notice changes
 * within. Each `open` and `close` takes a new turn with `latest(own)`, so an answer to an earlier
 * one neither opens a certificate nor shows a failure.
 */
import { onBeforeUnmount, onDeactivated, shallowRef } from 'vue'
import { date } from '@/commons/format/time'
import { toast } from '@/commons/screen/feedback'
import { rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import { latest } from '@/store/latest'
import { masked } from '@/store/masked'
import type { Certificate, CertificateData, CertificateTemplate } from '@/store/profile/recordTypes'
import { store } from '@/store/store'
import { filled, missingIn } from './certificateText'

export interface ShownCertificate {
  name: string
  /** Layout. */
  type: number
  /** A finished picture; otherwise the text lies over the background. */
  imgPath?: string | undefined
  background?: string | undefined
  html: string
}

/** Where the data of a certificate stand, by its source. */
const DETAILS: Partial<
  Record<
    number,
    'getcoursCertificate' | 'getsubjectCertificate' | 'getclassCertificate' | 'getexamCertificate'
  >
> = {
  1: 'getcoursCertificate',
  2: 'getsubjectCertificate',
  3: 'getclassCertificate',
  4: 'getexamCertificate',
  8: 'getexamCertificate',
  9: 'getexamCertificate',
}

const readable = (certificate: Certificate, data: CertificateData) => {
  const { certScoreLevels, certCertValidDate, certLevelText } = texts.profileStrings.myExam
  // `Number(null)` is 0, so without this check a missing code would show the first word of the
  // list.
  const word = (words: readonly string[], code: unknown) =>
    code === undefined || code === null ? undefined : words[Number(code)]
  // Fields without a value are dropped before merging: a null `issueTime` among the details would
  // otherwise erase that of the row.
  const known = (record: object) =>
    Object.fromEntries(Object.entries(record).filter(([, value]) => value != null))
  const all: Certificate & CertificateData = { ...certificate, ...known(data) }
  return {
    // Some sources have no details: the row and the member themselves say what they can.
    memberName: rootVm.global.currentUser?.fullName,
    businessName: certificate.name || certificate.className,
    ...known(all),
    name: certificate.name || certificate.className,
    issueTime: date(all.issueTime || all.certificateTime),
    effectiveTime: date(all.effectiveTime) || certCertValidDate[0],
    scoreLevel: word(certScoreLevels, data.scoreLevel),
    validDate: word(certCertValidDate, data.validDate),
    level: word(certLevelText, data.level),
  }
}

/** Opens a certificate once everything on it is known. */
export function useCertificate() {
  const opened = shallowRef<ShownCertificate>()
  const own = {}

  async function read(
    certificate: Certificate,
  ): Promise<[CertificateData, CertificateTemplate | undefined]> {
    const { getInfoFail, getModuleFail } = texts.profileStrings.myCert
    const orSay = (words: string) => () => Promise.reject(new Error(words))
    const detail = DETAILS[certificate.certtype!]
    const data: CertificateData = detail
      ? await store.dispatch(detail, certificate.id).catch(orSay(getInfoFail))
      : {}
    // A finished picture needs no template, so none is asked for.
    if (data.imgPath) return [data, undefined]
    // The template is named by the details or else by the row; failing both, the certificate's own
    // id is taken.
    const templateId = String(data.certificateId ?? certificate.certificateId ?? certificate.id)
    const template = store.dispatch('getCertTempById', templateId)
    return [data, await template.catch(orSay(getModuleFail))]
  }

  async function open(certificate: Certificate): Promise<void> {
    const isWanted = latest(own)
    try {
      const [data, template] = await masked(store, () => read(certificate))
      if (!isWanted()) return
      // With a finished picture there is no template: the content is empty, so `missingIn` finds
      // nothing and `html` stays empty.
      const content = template?.content ?? ''
      const values = readable(certificate, data)
      // A certificate without its holder is none.
      if (!DETAILS[certificate.certtype!] && missingIn(content, values).length)
        throw new Error(texts.profileStrings.myCert.getInfoFail)
      opened.value = {
        name: certificate.name || certificate.className || '',
        type: template?.type ?? 1,
        imgPath: data.imgPath,
        background: template?.imgPath,
        html: filled(content, values),
      }
    } catch (failure) {
      if (isWanted()) void toast((failure as Error).message)
    }
  }

  function close(): void {
    // Takes a turn without using it, which outdates an `open` still under way.
    latest(own)
    opened.value = undefined
  }
  // A certificate that arrives later opens nothing.
  onDeactivated(close)
  onBeforeUnmount(close)

  return { opened, open, close }
}
