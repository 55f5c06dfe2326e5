const dl = {
  dlcourse: 'course',
  dlknowledge: 'knowledge',
  dlsubject: 'subject',
  dbTag: 'downloadInfo',
  doing: 10,
  waiting: 11,
  finish: 12,
} as const

/** Hosts, roots and codes, read anew from the page's deployment settings at each call. */
export function settings() {
  const site = window._domain_
  const hostName = site.split('/').slice(0, 3).join('/')
  const segment = window._isOpenProxy ? `v${window._nginxVersion_.replaceAll('.', '')}` : ''
  const { deployment } = window
  const isTestSite = deployment.testSiteMarker !== '' && site.includes(deployment.testSiteMarker)

  const global = {
    classShow: true,
    showQRScanIcon: true,
    oauthUrl: segment ? `${hostName}/${segment}/oauth/` : `${hostName}/oauth`,
    hostName,
    backendUrl: segment ? `${hostName}//${segment}` : `${hostName}/`,
    shareUrl: `${site.slice(0, site.lastIndexOf('/'))}/share`,
    genseeUrl: isTestSite ? deployment.genseeTestHost : deployment.genseeHost,
    urlRoot: 'api/v1/',
    appVersion: segment,
    client_id: 999,
    grant_type: 'password',
    version: String(window._version_),
    listPageScrollTop: { tabelSelectValueSave: '' },
    DOWNLOADDIR: 'download_files',
    START_IMGS: 'start_imgs',
    SIMPLA_DOWNLOAD_DIR: 'simple_download',
    SIMPLA_DOWNLOAD_IOS_DIR: 'download_files_simple_download',
  }
  return { global, dl }
}

export type GlobalSettings = ReturnType<typeof settings>['global']
