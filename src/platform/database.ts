export type SqlValue = string | number | null
export type SqlRow = Record<string, SqlValue>
export type Statement = readonly [text: string, values?: SqlValue[]]

export interface SqlDatabase {
  /** Runs the statements in one transaction and resolves with the rows of the last one. */
  run(...statements: Statement[]): Promise<SqlRow[]>
}

interface WebTransaction {
  executeSql(
    text: string,
    values: SqlValue[],
    success: (
      transaction: WebTransaction,
      result: { rows: { length: number; item(index: number): SqlRow } },
    ) => void,
  ): void
}

interface WebDatabase {
  transaction(
    act: (transaction: WebTransaction) => void,
    failure: (error: unknown) => void,
    success: () => void,
  ): void
}

type OpenDatabase = (
  name: string,
  version: string,
  description: string,
  size: number,
) => WebDatabase

/** The SQL database that older web views bring along; nothing where there is none. */
export function openWebDatabase(...source: Parameters<OpenDatabase>): SqlDatabase | undefined {
  const database = openedBy((window as { openDatabase?: OpenDatabase }).openDatabase, source)
  if (!database) return undefined
  return {
    run: (...statements) =>
      new Promise((resolve, reject) => {
        let rows: SqlRow[] = []
        const act = (transaction: WebTransaction) => {
          for (const [text, values = []] of statements) {
            transaction.executeSql(text, values, (_, { rows: found }) => {
              rows = Array.from({ length: found.length }, (__, index) => found.item(index))
            })
          }
        }
        database.transaction(act, reject, () => resolve(rows))
      }),
  }
}

/** Some web views keep the function and only refuse to run it. */
function openedBy(
  open: OpenDatabase | undefined,
  source: Parameters<OpenDatabase>,
): WebDatabase | undefined {
  try {
    // WebKit has something else by this name.
    return typeof open === 'function' ? open.apply(window, source) : undefined
  } catch (error) {
    console.warn('e:', error)
    return undefined
  }
}
