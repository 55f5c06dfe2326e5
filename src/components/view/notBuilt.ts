/** Stands in a route for the screen that isn't there yet. */
export const notBuilt = () => import('./NotBuiltScreen.vue')
