/**
 * The number by which the back end knows a request again: what comes twice with it is done once.
 * `crypto.randomUUID` is missing on sites without HTTPS.
 */
export const newNumber = (): string =>
  [...crypto.getRandomValues(new Uint8Array(16))]
    .map((byte) => byte.toString(16).padStart(2, '0'))
    .join('')
