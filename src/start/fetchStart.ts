import { fetchAhead } from './fetchAhead'

const files = document.querySelector<HTMLMetaElement>('meta[name="start-files"]')?.content

/** The client itself is on its way while the organisation's own modules are asked for. */
export const startArrives = Promise.all((files?.split(' ') ?? []).map(fetchAhead))
