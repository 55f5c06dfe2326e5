/** Whether a file of the client comes, and whole. A Wi-Fi's own page may answer in its place. */
export async function arrives(address: string, init?: RequestInit): Promise<boolean> {
  try {
    const file = await fetch(address, init)
    await file.blob()
    return file.ok && !file.headers.get('content-type')?.includes('html')
  } catch {
    return false
  }
}
