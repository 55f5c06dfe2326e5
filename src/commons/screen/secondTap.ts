/** So soon and so near follows the second tap of an impatient member. */
const SOON = 400
const NEAR = 24

let last = { x: 0, y: 0, at: -Infinity }
let isSecond = false

document.addEventListener(
  'click',
  ({ clientX: x, clientY: y, timeStamp, detail }) => {
    // Keys press nowhere, as often as they like.
    const at = detail ? timeStamp : -Infinity
    isSecond = at - last.at < SOON && Math.hypot(x - last.x, y - last.y) < NEAR
    last = { x, y, at }
  },
  true,
)

// Who has written something since means the next tap for itself.
document.addEventListener(
  'input',
  ({ target }) => {
    if (!(target as Element).matches('[type=radio], [type=checkbox]')) last.at = -Infinity
  },
  true,
)

/** Whether the last tap belongs to the one before it, and was meant for what lay there then. */
export const isSecondTap = (): boolean => isSecond
