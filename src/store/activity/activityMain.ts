export const activityMain = { state: {} }
