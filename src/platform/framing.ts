/** The sites in whose frames the page stands, from the nearest on; none where it stands by itself. */
export function framingSites(): string[] {
  if (window.top === window) return []
  const { ancestorOrigins } = window.location
  if (ancestorOrigins) return Array.from(ancestorOrigins)
  // Firefox tells only who opened the frame.
  return [document.referrer && new URL(document.referrer).origin]
}
