import {
  type ComputedRef,
  type InjectionKey,
  computed,
  inject,
  onBeforeUnmount,
  provide,
  watch,
} from 'vue'
import { type Layer, layOver, topLayer } from '@/commons/screen/layers'
import { useInFront } from './useInFront'

/** The layers that a player is part of. */
const AROUND: InjectionKey<Layer[]> = Symbol('layers around')

/**
 * Registers what lies over the screen while `isOpen`: a step back and Escape close it before anything
 * below, the focus goes in and comes back, and the phone's own player makes room for it, unless the
 * layer is there to show that player. Returns whether it can be seen: not while its screen is put aside.
 */
export function useBackCloses(
  isOpen: () => boolean,
  close: () => unknown,
  { showsVideo = false } = {},
): ComputedRef<boolean> {
  const layer: Layer = { close }
  if (showsVideo) provide(AROUND, [...inject(AROUND, []), layer])

  /** A screen put aside has nothing to close. */
  const isHere = useInFront()
  const isShown = computed(() => isHere.value && isOpen())
  let takeOff = () => {}
  watch(
    isShown,
    (isOver) => {
      takeOff()
      takeOff = isOver ? layOver(layer) : () => {}
    },
    { immediate: true, flush: 'sync' },
  )
  // Also where it closes while its screen is put aside.
  watch(isOpen, (isStill) => void (isStill || (layer.place = undefined)), { flush: 'sync' })
  onBeforeUnmount(() => takeOff())
  return isShown
}

/** True while something lies over the component that isn't there to show it. */
export function useCovered(): ComputedRef<boolean> {
  const around = inject(AROUND, [])
  return computed(() => {
    const top = topLayer()
    return Boolean(top) && !around.includes(top!)
  })
}
