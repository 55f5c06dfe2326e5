let latest = {}

/**
 * A tap on a node. The test is true until the next one: earlier taps may still bring the map their
 * children, but what the member reads about a node belongs to the latest.
 */
export function newTap(): () => boolean {
  latest = {}
  return sameTap()
}

/** For what is loaded further about the node that was tapped. */
export function sameTap(): () => boolean {
  const own = latest
  return () => own === latest
}
