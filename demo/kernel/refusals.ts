/*
 * Makes refusals that carry a numeric code, and checks that the fields of a request are filled.
 * Both leave the status at 400, the default of `Refusal`.
 */
import { Refusal } from './kernel'

const codes = {
  tryAgain: 2,
  emailUsed: 20105,
  phoneUsed: 20106,
  accountUsed: 20114,
  samePassword: 20130,
  codeNotAsked: 20132,
  codeExpired: 20133,
  codeWrong: 20134,
  fieldMissing: 90001,
  ticketRefused: 90102,
  ticketsOff: 90103,
  captchaMissing: 90104,
  accountUnknown: 90105,
  passwordWrong: 90106,
  companyUnknown: 90114,
  codeAskedTooSoon: 90124,
  linkExpired: 90129,
  faceUnknown: 90138,
  faceOfAnother: 90139,
  weChatRefused: 90141,
  weChatBoundElsewhere: 90142,
  weChatUnbound: 90144,
  codeWrongThreeTimes: 90146,
  accountLocked: 90147,
  oneTryLeft: 90148,
  twoTriesLeft: 90149,
  fileRefused: 900003,
  pictureTooLarge: 990001,
}

/**
 * Only builds the error; the caller has to throw it. The name of the reason serves as its message.
 */
export const refusal = (reason: keyof typeof codes) => new Refusal(codes[reason], reason)

/** The named fields of a request, all of them filled. */
export function required<Name extends string>(
  fields: Record<string, string>,
  ...names: Name[]
): Record<Name, string> {
  // An empty text counts as missing, while "0" passes.
  const missing = names.filter((name) => !fields[name])
  if (missing.length) throw new Refusal(codes.fieldMissing, `missing: ${missing.join(', ')}`)
  // The same object, so fields that weren't named are still in it.
  return fields as Record<Name, string>
}
