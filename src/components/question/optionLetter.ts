/** A for the option at 0, B for the one at 1. */
export const optionLetter = (position: number): string => String.fromCharCode(65 + position)
