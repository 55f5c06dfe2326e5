/** What the main page tells the client before it starts. Deployments edit the marked block of index.html. */
interface Deployment {
  /** The field cipher's key: 16 ASCII letters and digits, the same as the back end's. */
  fieldKey: string
  /** Origins, besides the site's own, that custom modules may come from. */
  customOrigins: string[]
  /** Origins, besides the site's own, that may be handed the session token in a link. */
  trustedOrigins: string[]
  /** Other origins whose pages may frame the client. A login ticket signs in within their frames as well. */
  framingOrigins: string[]
  /** Key of login tickets from other enterprise systems; without it the ticket page is off. */
  ticketKey: string
  genseeHost: string
  genseeTestHost: string
  testSiteMarker: string
  shareHost: string
  shareTestHost: string
  ownShareDomain: string
  /** Web library of the messaging service that carries the chat of live rooms, and its application key. */
  chatScript: string
  chatKey: string
  /** Brings the webcast service's chat and questions to a page without the native shell. */
  webcastScript: string
  /** Origin of the voice assistant's action service. */
  assistantHost: string
  /** Of the lines on which the back end speaks by itself: "wss", or "ws" where the site has no HTTPS. */
  socketScheme: string
  /** Crash reporter, multi-site and other scripts of the platform; nothing waits for them. */
  scripts: string[]
  analyticsService: string
  analyticsCollector: string
}

interface CustomModule {
  id?: string
  name?: string
  moduleName: string
  domain: string
  moduleLoadPath: string
  description?: string
  styleLoadPath?: string
  isLoad?: boolean
}

interface CustomModules {
  customModuleDomain: string
  styleLoadPath: string
  modules?: CustomModule[]
}

interface Window {
  sponsor: string
  undertake: string
  hotline: string
  corporateIdentity: string
  companyId: string
  companyName: string
  _domain_: string
  _version_: string
  _nginxVersion_: string
  _isOpenChangeSite_: boolean
  _isOpenProxy: boolean
  _app_url_temp_root: string
  deployment: Deployment

  /** In place of the loading screen: texts of two languages, as none has been chosen yet. */
  showTrouble: (lines: string[]) => void
  /** Says what the member can do about a start that has failed. */
  startFailed: (error: Error) => void

  klvBlackBoxVersion: string
  klvCustomModules: CustomModules | null
  customRequire: (moduleName: string) => Promise<void>
  customCssLoad: boolean
  /** The shipped configuration names the custom modules itself. */
  isDevelopmentMode: boolean

  /** Restarts after an error, for the page's crash reporter; a sign-in starts the count anew. */
  errRestartCount: number
  /** The soft keyboard is open. */
  inputFlag: boolean
  /** Timer that lowers a forgotten loader. */
  loadingTImeout: number | null
  /** The share intent that opened the app is still to be read. */
  shareStart: boolean
  /** The page was loaded from a file of the native shell. */
  isLocalPage: boolean
  /** What the page itself has asked for, before any script arrived, and how the client has it ask for more. */
  askAhead?: typeof import('../commons/network/askAhead').askAhead
  askedAhead?: import('../commons/network/ahead').AskedAhead
  /** By their addresses, files that are being fetched where an import has to wait for that. */
  filesAhead?: Record<string, Promise<unknown>>
  /** The shell reports the status of a native request that failed. */
  nativeHttpFaildCallBack: (status: number) => void
}
