import { reactive } from 'vue'

/** What stands blurred behind the top of the home page, and how far the page has been scrolled. */
export const backdrop = reactive({ picture: '', scrolled: 0 })
