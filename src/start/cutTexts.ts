import { trimmed } from '@/commons/format/unseenSigns'
import { toast } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import { isField } from './isField'
import { NUMBERS } from './wideDigits'

/** The browser cuts off what a field has no room for, without a word. */
function tell(event: Event): void {
  const { target, clipboardData, data } = event as ClipboardEvent & InputEvent
  const text = trimmed(clipboardData?.getData('text') ?? data ?? '').replaceAll('\r', '')
  if (text.length < 2 || !isField(target) || target.matches(NUMBERS)) return
  const { maxLength, value, selectionStart, selectionEnd } = target
  const room = maxLength - value.length + selectionEnd! - selectionStart!
  if (maxLength < 0 || text.length <= room) return
  void toast(texts.commonsStrings.utilValidatorMaxLength.replace('{0}', String(maxLength)))
}

// Keyboards put in at once what was copied: no paste for the browser.
for (const type of ['paste', 'textInput']) document.addEventListener(type, tell, true)
