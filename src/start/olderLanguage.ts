/** What the language lacks in the oldest engines that the build is made for, in a page or a worker. */

type List = ArrayLike<unknown>
type Test = (value: unknown, place: number, list: List) => unknown

const copyOf = (list: List) => Array.from(list)

/**
 * Walks back from the end and gives -1 when nothing passes or the list is empty; `findLast` then
 * reads place -1, which is undefined.
 */
function lastPlace(this: List, test: Test): number {
  let place = this.length - 1
  while (place >= 0 && !test(this[place], place, this)) place--
  return place
}

/**
 * Negative places count from the end: -1 in a list of 3 reads place 2.
 */
function at(this: List, place: number): unknown {
  return this[place < 0 ? this.length + place : place]
}

const ofLists = {
  at,
  findLast(this: List, test: Test) {
    return this[lastPlace.call(this, test)]
  },
  findLastIndex: lastPlace,
  toReversed(this: List) {
    // Each place takes its mirror image: of 3 items, place 0 reads place 2. The copy itself stays
    // unchanged while it is read.
    return copyOf(this).map((_, place, copy) => copy[copy.length - 1 - place])
  },
  toSorted(this: List, compare?: (one: unknown, other: unknown) => number) {
    // oxlint-disable-next-line unicorn/no-array-sort
    return copyOf(this).sort(compare)
  },
  toSpliced(this: List, ...change: [number, number, ...unknown[]]) {
    const copy = copyOf(this)
    copy.splice(...change)
    return copy
  },
  with(this: List, place: number, value: unknown) {
    const copy = copyOf(this)
    copy[place < 0 ? copy.length + place : place] = value
    return copy
  },
}

const ofTexts = {
  at,
  replaceAll(this: string, wanted: string | RegExp, by: string) {
    const signs = /[\\^$.*+?()[\]{}|]/g
    // A text is sought literally, so its special signs are escaped: "a.b" must not find "axb". An
    // expression is used with its own flags.
    const all =
      typeof wanted === 'string' ? new RegExp(wanted.replace(signs, String.raw`\$&`), 'g') : wanted
    return this.replace(all, by)
  },
}

/** Fails where the other succeeds. */
const opposite = (promise: unknown) =>
  new Promise((resolve, reject) => void Promise.resolve(promise).then(reject, resolve))

const ofPromises = {
  // `Promise.all` rejects with the first rejection, which here is the first success turned round;
  // the outer `opposite` turns it back. If all fail, it rejects with the list of their reasons.
  any: (promises: Iterable<unknown>) => opposite(Promise.all([...promises].map(opposite))),
}

const ofObjects = {
  hasOwn: (owner: object, name: string) => Object.prototype.hasOwnProperty.call(owner, name),
}

function complete(owner: object, missing: object): void {
  for (const [name, value] of Object.entries(missing)) {
    // What the engine has itself stays. Defined this way the additions aren't enumerable, so
    // `for...in` over an array doesn't meet them.
    if (!(name in owner))
      Object.defineProperty(owner, name, { configurable: true, writable: true, value })
  }
}

complete(Array.prototype, ofLists)
complete(String.prototype, ofTexts)
complete(Promise, ofPromises)
complete(Object, ofObjects)
