import { Refusal } from './kernel'

/*
 * A third way to write the same answer: lists count a row that they don't show, as of something withdrawn;
 * what is empty stands there as `null`, as "" or not at all; refusals have the status of a server's own trouble.
 */

const isEmpty = (value: unknown) => value === null || value === ''

/** Each name keeps its way, wherever it stands. */
function emptyAs(name: string): unknown {
  const letters = [...name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0)
  return [null, '', undefined][letters % 3]
}

export const inThirdForm = (answer: unknown): unknown =>
  JSON.parse(JSON.stringify(answer ?? null), (name, value: unknown) =>
    isEmpty(value) && !/^\d*$/.test(name) ? emptyAs(name) : value,
  )

/** Codes up to this one give no reason: only the status can tell such a refusal from trouble. */
const GENERAL_CODES = 3

export const refusedAsTrouble = (error: unknown): unknown =>
  error instanceof Refusal && error.status === 400 && error.errorCode > GENERAL_CODES
    ? new Refusal(error.errorCode, error.message, 500)
    : error
