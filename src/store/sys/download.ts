export const download = {
  state: {
    /** A transfer is running. */
    downLoadingStatus: false,
  },
  mutations: {
    SET_LOADER_DL_STATUS(state: { downLoadingStatus: boolean }, running: boolean): void {
      state.downLoadingStatus = running
    },
  },
}
