import { type InjectionKey, inject, provide, useId } from 'vue'

const TEXT: InjectionKey<string> = Symbol('text of the question')

/** The id for the text of a question, by which its options and fields are named. */
export function provideQuestionText(): string {
  const id = useId()
  provide(TEXT, id)
  return id
}

export const useQuestionText = (): string | undefined => inject(TEXT, undefined)
