import { computed, onBeforeUnmount, ref, shallowRef, watch } from 'vue'
import { toast } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import { latest } from '@/store/latest'
import { watermarkRule } from '../watermark/rule'
import { ruleKnown } from '../watermark/ruleKnown'
import { type OpenPdf, type PDFDocumentProxy, openPdf } from './openPdf'

export interface PdfProps {
  pdfurl?: string | undefined
  /** Page to start on. */
  position?: number | string | undefined
  watermarkOpen?: boolean
}

/** The document of a reader, and the page that is read. */
export function usePdf(props: PdfProps) {
  const pdfDoc = shallowRef<PDFDocumentProxy>()
  const page_num = ref(1)
  const page_count = computed(() => pdfDoc.value?.numPages ?? 0)
  const isBroken = ref(false)
  const mark = computed(() => (pdfDoc.value && props.watermarkOpen ? watermarkRule() : undefined))
  /** Takes the password that the document asks for. */
  const unlock = shallowRef<(password: string) => void>()
  let open: OpenPdf | undefined
  /** The page to begin with, for as many tries as it takes. */
  let wanted = props.position

  async function load(position = props.position): Promise<void> {
    wanted = position
    const isWanted = latest(pdfDoc)
    close()
    isBroken.value = false
    if (!props.pdfurl) return
    try {
      const opened = await openPdf(props.pdfurl, (answer, isAgain) => {
        unlock.value = answer
        if (isAgain) void toast(texts.componentsStrings.media.wrongPassword)
      })
      if (!isWanted()) return opened.close()
      open = opened
      const document = await opened.document
      if (props.watermarkOpen) await ruleKnown()
      if (!isWanted()) return
      const start = Math.floor(Number(position)) || 1
      page_num.value = Math.min(Math.max(start, 1), document.numPages)
      unlock.value = undefined
      pdfDoc.value = document
    } catch (error) {
      if (!isWanted()) return
      console.warn('pdf:', (error as Error).message)
      isBroken.value = true
    }
  }

  function close(): void {
    open?.close()
    open = undefined
    pdfDoc.value = undefined
    unlock.value = undefined
  }

  /** Opens the document once more, at the page that was read. */
  const retry = () => load(pdfDoc.value ? page_num.value : wanted)

  watch(
    () => props.pdfurl,
    () => load(),
    { immediate: true },
  )
  onBeforeUnmount(() => {
    latest(pdfDoc)
    close()
  })

  return { pdfDoc, page_num, page_count, isBroken, mark, unlock, retry }
}
