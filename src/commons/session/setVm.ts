import { markRaw, reactive } from 'vue'
import type { Router } from 'vue-router'
import type { AppStore } from '@/store/types'
import type { GlobalSettings } from './settings'

export interface Organization {
  id: string
  name?: string
  /** Shown until it is known which home page the member begins with. */
  isGuess?: boolean
}

export interface CurrentUser {
  id: string
  name?: string
  fullName?: string
  headPortraitPath?: string
  initSetting?: number
  organization?: Organization
  rootOrganization?: Organization
  companyOrganization?: Organization
}

/** A resource host: one address field per kind of resource. */
export interface ResourceConfig {
  id: string
  [field: string]: string | undefined
}

/** What the back end knows of the signed-in member; kept across starts. */
export interface SessionRecord {
  currentUser?: CurrentUser
  websiteTitle?: string
  selectedOrganization?: Organization | ''
  organization?: Organization
  resourceConfigs?: ResourceConfig[]
  cdnPreviewAddress?: string
}

export type GlobalRecord = Partial<GlobalSettings> & SessionRecord

/**
 * The one root instance. Stores, shared modules and screens reach the store, the router and the
 * session here, so none of them needs to import the others.
 */
export interface RootInstance {
  /** Raises the app-wide loader, like the store's MASK. */
  loaded: boolean
  global: GlobalRecord
  selectedOrganization: Organization | object
  isWechat: boolean
  isConnectNetwork: boolean
  isWifiNetwork: boolean
  startFlag: boolean
  /** A push arrived on a start, guide or sign-in screen and waits to be shown. */
  pushCacheFlag: boolean
  isResume: boolean
  $store: AppStore
  $router: Router
}

export const rootVm = reactive({
  loaded: false,
  global: { listPageScrollTop: { tabelSelectValueSave: '' } },
  selectedOrganization: {},
  isWechat: false,
  isConnectNetwork: true,
  isWifiNetwork: true,
  startFlag: true,
  pushCacheFlag: false,
  isResume: true,
}) as unknown as RootInstance

/** Gives the root instance its store and router, before the first action runs. */
export function setVm({ $store, $router }: Pick<RootInstance, '$store' | '$router'>): void {
  // Raw, or the router's `currentRoute` would lose its `value`.
  Object.assign(rootVm, { $store: markRaw($store), $router: markRaw($router) })
}
