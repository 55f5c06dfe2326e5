import { rootVm } from '../session/setVm'

const visibleHeight = () => document.documentElement.clientHeight || document.body.clientHeight

let watch = () => {}

/** Watches the soft keyboard: an open one takes height from the page. One watch at a time. */
export function androidInputFlag(): void {
  window.removeEventListener('resize', watch)
  const wholeHeight = visibleHeight()
  watch = () => rootVm.$store.commit('INPUT_FLAG', visibleHeight() < wholeHeight)
  window.addEventListener('resize', watch)
}
