/** What the comments of competitions and works are filed under. */
export const OF_COMPETITION = { businessType: 9, ext: 0 }
/** Their `businessId` is the works' entry in its stage. */
export const OF_WORKS = { businessType: 1, ext: 1 }
