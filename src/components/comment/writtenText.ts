import { toast } from '@/commons/screen/feedback'
import validators from '@/components/form/validators'
import { texts } from '@/i18n'

const LONGEST = 3000

/** Says what keeps a text from being sent; true when nothing does. */
export function mayBeSent(text: string): boolean {
  const { componentsTips4, componentsTips5, componentsDiscussLimit3 } = texts.componentsStrings
  let problem = ''
  if (!text.trim()) problem = componentsTips4
  else if (text.length > LONGEST) problem = componentsTips5
  else if (!validators.checkEmoji.fn(text)) problem = componentsDiscussLimit3
  void toast(problem)
  return !problem
}
