import { ecb } from '@noble/ciphers/aes.js'

const key = () => new TextEncoder().encode(window.deployment.fieldKey)

/** A field's value as the back end deciphers it. Empty values travel as they are. */
export function encrypt<T>(value: T): T | string {
  if (!value) return value
  const cipherText = ecb(key()).encrypt(new TextEncoder().encode(String(value)))
  return btoa(Array.from(cipherText, (byte) => String.fromCharCode(byte)).join(''))
}

export function decrypt(text: string): string {
  const bytes = Uint8Array.from(atob(text), (character) => character.charCodeAt(0))
  return new TextDecoder().decode(ecb(key()).decrypt(bytes))
}
