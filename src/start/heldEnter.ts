/** A key that is still held presses nothing again, nor answers the box that it has opened. */
document.addEventListener(
  'keydown',
  (event) => {
    const isWritten = (event.target as Element).matches('textarea, [contenteditable]')
    if (event.key !== 'Enter' || !event.repeat || event.isComposing || isWritten) return
    event.preventDefault()
    event.stopPropagation()
  },
  true,
)
