import { settings } from '@/commons/session/settings'

/** An address of the back end. */
export const at = (path: string) => settings().global.urlRoot + path
