import { type CallOptions, type OperationName, startPlugin } from './plugins'

type Answer<K extends OperationName> = Parameters<NonNullable<CallOptions<K>['androidSuc']>>[0]

/** An operation that answers once, and takes the same on both platforms. */
export const askPlugin = <K extends OperationName>(
  name: K,
  params?: CallOptions<K>['androidParams'],
): Promise<Answer<K>> =>
  new Promise((resolve, reject) =>
    startPlugin(name, {
      androidParams: params,
      iosParams: params,
      androidSuc: resolve,
      iosSuc: resolve,
      androidFailed: reject,
      iosFailed: reject,
    } as CallOptions<K>),
  )
