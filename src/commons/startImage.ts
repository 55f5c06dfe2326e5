import { convertFileURL } from './globalMethods'

/** Where the start screen finds the picture at the next start. */
export async function saveStartImage(path: string): Promise<string> {
  return convertFileURL(path)
}
