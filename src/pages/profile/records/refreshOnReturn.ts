import { onVisit } from '@/components/view/onReturn'

/** Brings a list up to date. Opened anew it shows all: `unfilter` takes back what the store still has it filtered by. */
export function refreshOnReturn(refresh: () => Promise<void>, unfilter: () => void): void {
  onVisit((way) => {
    if (way === 'anew') unfilter()
    void refresh()
  })
}
