import { createCipheriv, createDecipheriv } from 'node:crypto'

/** Key of the sign-in fields; the served page names the same one. */
export const fieldKey = 'Qinglan7Campus26'

const plainForms = new Set(['', '0', 'false'])

export function encipher(text: string): string {
  const cipher = createCipheriv('aes-128-ecb', fieldKey, null)
  return cipher.update(text, 'utf8', 'base64') + cipher.final('base64')
}

/** The plain value, or nothing when the field did not come enciphered. False-like values travel as they are. */
export function decipher(value: string): string | undefined {
  if (plainForms.has(value)) return value
  try {
    const cipher = createDecipheriv('aes-128-ecb', fieldKey, null)
    return cipher.update(value, 'base64', 'utf8') + cipher.final('utf8')
  } catch {
    return undefined
  }
}
