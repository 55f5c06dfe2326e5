/** An empty answer arrives as nothing, or as a record without fields. */
export const isAnswered = (body: unknown): boolean =>
  Boolean(body) && (typeof body !== 'object' || Object.keys(body!).length > 0)
