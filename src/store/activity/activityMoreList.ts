export const activityMoreList = { state: {} }
