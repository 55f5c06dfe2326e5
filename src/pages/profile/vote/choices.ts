import { texts } from '@/i18n'

/** How many options may be chosen; 0 stands for any number. */
export const CHOICES = [1, 2, 3, 4, 0]

export const choiceName = (maxChoice: number): string => {
  const { single, multiple } = texts.profileStrings.myVote
  return maxChoice === 1 ? single : multiple
}
