/**
 * Builds a relative picture path: "a" gives "static/subject/gamePlanet/a.png".
 */
export const planetPicture = (name: string): string => `static/subject/gamePlanet/${name}.png`
