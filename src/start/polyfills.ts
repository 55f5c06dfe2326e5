/** Newer than the oldest web views that the build is made for. */
for (const { prototype } of [Array, String]) {
  if ('at' in prototype) continue
  Object.defineProperty(prototype, 'at', {
    configurable: true,
    writable: true,
    value(this: ArrayLike<unknown>, place: number) {
      return this[place < 0 ? this.length + place : place]
    },
  })
}
