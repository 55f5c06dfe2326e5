/*
 * Puts urlRoot, read anew at each call, before a path.
 */
import { settings } from '@/commons/session/settings'

export const at = (path: string) => settings().global.urlRoot + path
