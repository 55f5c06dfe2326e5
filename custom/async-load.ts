import { parsedJson } from '../src/platform/json'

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

export default async function getBlackBoxData(done: () => void): Promise<void> {
  const loader = new CustomModuleUtil()
  let found: CustomModules | null = null
  // Together: the whole start waits for both. Development mode doesn't use the second.
  await Promise.all([
    loader.getJsonConfig(() => {}),
    loader.getCustomData((modules) => (found = modules)),
  ])
  const config = loader.jsonConfig || {}
  window.klvBlackBoxVersion = config.version ?? ''
  window.isDevelopmentMode = config.customMode === 'development'
  window.klvCustomModules = window.isDevelopmentMode
    ? loader.extractData(config.customModules)
    : found
  done()
}
