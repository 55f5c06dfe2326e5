const escaped = (value: unknown) =>
  String(value ?? '').replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** The names in a template that stand for nothing known. */
export const missingIn = (template: string, values: Record<string, unknown>): string[] =>
  [...template.matchAll(/\{(\w+)\}/g)].map(([, name]) => name!).filter((name) => !values[name])

/** The text of a certificate: `{name}` in its template stands for a value, which is no markup. */
export const filled = (template: string, values: Record<string, unknown>): string =>
  template.replace(/\{(\w+)\}/g, (_, name: string) => escaped(values[name]))
