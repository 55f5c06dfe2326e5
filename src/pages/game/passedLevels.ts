import { createOwnDeeds } from '@/store/own/ownDeeds'

/** By game and order: the next one is open at once. */
export const passedLevels = createOwnDeeds<{ isPassed: boolean | number }>('level')
