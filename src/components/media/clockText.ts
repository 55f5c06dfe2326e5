const pad = (value: number) => String(value).padStart(2, '0')

/** Seconds as 04:07, or 1:04:07 from an hour on. */
export function clockText(seconds: number): string {
  const whole = Math.floor(seconds) || 0
  const hours = Math.floor(whole / 3600)
  const rest = `${pad(Math.floor(whole / 60) % 60)}:${pad(whole % 60)}`
  return hours ? `${hours}:${rest}` : rest
}
