import { useAside } from '@/components/status/useAside'
import { HttpFailure } from '@/commons/network/http'
import { store } from '@/store/store'
import { useHomeLoad } from '../index/useHomeLoad'

/**
 * For an organisation's own home page. Tabs, colours and rules come with the client's, and much waits until that stands:
 * it is loaded all the same. Draws nothing.
 */
export default {
  setup() {
    const { load } = useHomeLoad()
    let isLoaded = false
    useAside(async () => {
      if (isLoaded) return
      await load()
      const { homeLoadEnd, homeStatusLoad } = store.state.home
      isLoaded = homeLoadEnd || homeStatusLoad !== 'loadError'
      if (!isLoaded) throw new HttpFailure(0)
    })
    return () => null
  },
}
