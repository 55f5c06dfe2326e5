import { parsedJson } from '../src/platform/json'
import { keep, kept } from '../src/platform/storage'

interface ModuleItem extends CustomModule {
  customCss?: number | string
}

interface CustomConfig {
  version?: string
  customMode?: string
  customModules?: ModuleItem[]
}

/** Finds out which custom modules the organisation has, if any. */
export class CustomModuleUtil {
  jsonUrl = './custom/config.json'
  url = `${window._domain_.split('/app/')[0]}/api/v1/system/custom-config/front`
  jsonConfig: CustomConfig | '' = ''

  async getJsonConfig(done: () => void): Promise<void> {
    // Status 0: the file lies in the native shell.
    const found = await readJson(this.jsonUrl, [0, 200])
    if (found && typeof found === 'object') this.jsonConfig = found
    done()
  }

  async getCustomData(done: (modules: CustomModules | null) => void): Promise<void> {
    const list = await readJson(this.url, [200])
    done(list === undefined ? null : this.extractData(Array.isArray(list) ? list : undefined))
  }

  extractData(list?: ModuleItem[]): CustomModules {
    if (!list) return { customModuleDomain: '', styleLoadPath: '' }
    const items = list.filter(Boolean)
    const hasStyles = items.some(({ customCss }) => Number(customCss) === 1)
    return {
      customModuleDomain: items.at(-1)?.domain ?? '',
      styleLoadPath: hasStyles ? 'custom.css' : '',
      modules: items.map(({ id, name, moduleName, domain, moduleLoadPath, description }) => {
        return { id, name, moduleName, domain, moduleLoadPath, description } as CustomModule
      }),
    }
  }
}

/** The whole start waits for these answers. */
const ANSWERS_WITHIN = 10_000

/** The address changes with the time, so that no cached copy answers. */
function readJson(url: string, wanted: number[]): Promise<object | undefined> {
  return new Promise((resolve) => {
    // Not every web view lets `fetch` read the files of the native shell.
    const request = new XMLHttpRequest()
    request.open('GET', `${url}?_=${Date.now()}`)
    request.timeout = ANSWERS_WITHIN
    request.addEventListener('loadend', () => {
      resolve(wanted.includes(request.status) ? parsedJson(request.responseText) : undefined)
    })
    request.send()
  })
}

/** So long the start waits for the list where the phone knows the last one, in ms. */
const PATIENCE = 1000

/** The organisation's modules; the last ones known where the answer is late or gets lost. */
async function ownModules(loader: CustomModuleUtil): Promise<CustomModules | null> {
  const key = `custom_modules ${loader.url} ${window.companyId}`
  const last = kept<CustomModules>(key)
  const answer = new Promise<CustomModules | null>((resolve) => {
    void loader.getCustomData((record) => {
      if (record) keep(key, JSON.stringify(record))
      resolve(record ?? last ?? null)
    })
  })
  if (!last) return answer
  return Promise.race([
    answer,
    new Promise<CustomModules>((use) => setTimeout(use, PATIENCE, last)),
  ])
}

export default async function getBlackBoxData(done: () => void): Promise<void> {
  const loader = new CustomModuleUtil()
  // Together: the whole start waits for both. Development mode doesn't use the second.
  const [found] = await Promise.all([ownModules(loader), loader.getJsonConfig(() => {})])
  const config = loader.jsonConfig || {}
  window.klvBlackBoxVersion = config.version ?? ''
  window.isDevelopmentMode = config.customMode === 'development'
  window.klvCustomModules = window.isDevelopmentMode
    ? loader.extractData(config.customModules)
    : found
  done()
}
