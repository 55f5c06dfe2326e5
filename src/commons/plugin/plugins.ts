import { attempt, nativeObject, whenDeviceReady } from '@/platform/shell'
import { rootVm } from '../session/setVm'
import { isAndroid, isBrowser, isIOS } from '@/platform/env'
import { downloadOperations } from './downloadPlugin'
import { type SocialPlugins, generalOperations } from './generalPlugin'
import type { mediaOperations } from './mediaPlugin'
import type { Call, Operation } from './operation'
import { pushOperations } from './pushPlugin'

type Operations = typeof generalOperations &
  typeof mediaOperations &
  typeof pushOperations &
  typeof downloadOperations

const operations: Partial<Operations> = {
  ...generalOperations,
  ...pushOperations,
  ...downloadOperations,
}

let areAllThere = false

/** Rooms, players and the camera: the home page needs none of them, and browsers never do. */
export async function loadMediaOperations(): Promise<void> {
  const { mediaOperations: media } = await import('./mediaPlugin')
  Object.assign(operations, media)
  areAllThere = true
}

/** Their callers go on with what they return. */
const ANSWERING_AT_ONCE = new Set<string>([
  'getDeviceItem',
  'getSocialShareItem',
  'download_getDownloader',
  'file_applicationStorageDirectory',
])

export type OperationName = keyof Operations

type Types<O> =
  O extends Operation<infer Android, infer Ios, infer AndroidAnswer, infer IosAnswer, infer Result>
    ? {
        options: {
          androidParams?: Android
          iosParams?: Ios
          androidSuc?: (answer: AndroidAnswer) => void
          androidFailed?: (reason?: unknown) => void
          iosSuc?: (answer: IosAnswer) => void
          iosFailed?: (reason?: unknown) => void
        }
        result: Result
      }
    : never

export type CallOptions<K extends OperationName> = Types<Operations[K]>['options']

/** The social plug-in of that name; both platforms name the same one. */
export function startPlugin<N extends keyof SocialPlugins>(
  name: 'getSocialShareItem',
  options: { androidParams: N; iosParams: N },
): SocialPlugins[N] | undefined
/**
 * The one door to the device. It does nothing in a desktop browser. Only few operations return a value;
 * the others answer, some of them again and again, through the callbacks of the platform at hand.
 */
export function startPlugin<K extends OperationName>(
  name: K,
  options?: CallOptions<K>,
): Types<Operations[K]>['result'] | undefined
export function startPlugin(
  name: OperationName,
  options: CallOptions<OperationName> = {},
): unknown {
  // Without a native side nobody answers, so nobody else would lower a loader raised for the answer.
  const hasShell = Boolean(nativeObject('NativeBridge'))
  if (isBrowser || !hasShell) rootVm.loaded = false
  if (isBrowser) return undefined

  const { androidParams, androidSuc, androidFailed, iosParams, iosSuc, iosFailed } = options
  const operation = operations[name] as
    Operation<unknown, unknown, unknown, unknown, unknown> | undefined
  if (!operation && !areAllThere) {
    const failed = contained(isAndroid ? androidFailed : iosFailed)
    loadMediaOperations().then(() => startPlugin(name as never, options as never), failed)
    return undefined
  }
  if (!operation) {
    console.warn(`->${name}<- plugin method is not exist`)
    return undefined
  }
  const agreed = androidParams === iosParams
  const call = (params: unknown, answer: Callback, failure: Callback): Call => ({
    params,
    agreed,
    resolve: contained(answer),
    reject: contained(failure),
  })
  const run = () => {
    if (isAndroid) return operation.android?.(call(androidParams, androidSuc, androidFailed))
    if (isIOS) return operation.ios?.(call(iosParams, iosSuc, iosFailed))
    return undefined
  }
  if (hasShell || ANSWERING_AT_ONCE.has(name)) return run()
  // The shell may bring its objects after the page has loaded.
  whenDeviceReady(run)
  return undefined
}

type Callback = ((value: never) => void) | undefined

/** A caller's exception must not reach the native side. */
const contained =
  (callback: Callback) =>
  (value?: unknown): void =>
    attempt(
      () => callback?.(value as never),
      (error) => console.error('插件问题:', error),
    )
