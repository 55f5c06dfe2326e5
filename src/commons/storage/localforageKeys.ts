/** Names of the app's storage keys. Those of `settings` follow the member's id and an underscore. */
export default {
  settings: {
    S_ALLOW_WIFI_PLAYTIPS: 'setting_allow_wifi_playTips',
    S_ALLOW_WIFI_DOWNLOAD: 'setting_allow_wifi_download',
    S_AllOW_VOICE_AWAKEN: 'setting_allow_voice_awaken',
    S_AllOW_DOCUMENT_PREVIEW: 'setting_allow_document_preview',
    S_HOME_PAGE: 'setting_home_page',
  },
  global: { INIT_GLOBAL_KEY: 'init_global_key' },
  login: { CACHE_LOGIN_KEY: 'cache_login_key' },
  ask: { CACHE_ASK_DATA: 'cache_ask_data' },
} as const
