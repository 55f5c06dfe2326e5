import { Base64, CipherParams, DES, ECB, Utf8 } from 'crypto-es'

const MODE = { mode: ECB }

/** Login tickets as the security centre writes them: DES in Base64, with a key that both know. */
export function ticketCipher(ticketKey: string) {
  const key = Utf8.parse(ticketKey.slice(0, 8))
  return {
    /** An empty text for a ticket that can't be read. */
    decode(ticket: string): string {
      try {
        const ciphertext = Base64.parse(ticket)
        return DES.decrypt(new CipherParams({ ciphertext }), key, MODE).toString(Utf8)
      } catch {
        return ''
      }
    },
    encode: (text: string): string => text && DES.encrypt(text, key, MODE).toString(),
  }
}
