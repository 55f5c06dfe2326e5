import type { Carrier } from './http'

/** A slow line may take long for a picture; a dead one moves nothing. What left may still wait in the phone. */
const STILL = 120_000

const TOO_LARGE = 413
/** What the platform itself says of it. A web server on the way answers by a page of its own. */
const FILE_TOO_LARGE = '{"errorCode":900004}'

/** `fetch` tells nothing of an upload on its way. */
export function watchedCarrier(progressed: (share: number) => void, ended?: AbortSignal): Carrier {
  return (url, { method, headers, body, signal }) =>
    new Promise((resolve, reject) => {
      const request = new XMLHttpRequest()
      const abort = () => request.abort()
      let timer = setTimeout(abort, STILL)
      request.open(method, url)
      headers.forEach((value, name) => request.setRequestHeader(name, value))
      request.upload.addEventListener('progress', ({ loaded, total }) => {
        clearTimeout(timer)
        timer = setTimeout(abort, STILL)
        progressed(loaded / total)
      })
      request.addEventListener('load', () => {
        const { status, responseText } = request
        const text = status === TOO_LARGE ? FILE_TOO_LARGE : responseText
        resolve(new Response(text || null, { status }))
      })
      request.addEventListener('loadend', () => {
        clearTimeout(timer)
        // Without effect after an answer.
        reject(new Error('upload broken off'))
      })
      signal.addEventListener('abort', abort)
      ended?.addEventListener('abort', abort)
      request.send(body as XMLHttpRequestBodyInit | undefined)
      if (signal.aborted || ended?.aborted) abort()
    })
}
