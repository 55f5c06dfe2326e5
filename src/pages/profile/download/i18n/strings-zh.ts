/**
 * Gives the Chinese text for pausing all downloads.
 */
export default { dlAllPaused: '全部暂停下载' }
