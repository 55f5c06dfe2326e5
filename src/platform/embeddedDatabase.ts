import { get, set } from 'idb-keyval'
import initSqlJs from 'sql.js'
import engine from 'sql.js/dist/sql-wasm-browser.wasm?url'
import type { SqlDatabase, SqlRow, Statement } from './database'

/** A database in memory that is saved under its name after each change. */
export async function openEmbeddedDatabase(name: string): Promise<SqlDatabase> {
  const [{ Database }, saved] = await Promise.all([
    initSqlJs({ locateFile: () => engine }),
    get<Uint8Array>(name),
  ])
  const database = new Database(saved)

  function rowsOf([text, values = []]: Statement): SqlRow[] {
    const statement = database.prepare(text, values)
    const rows: SqlRow[] = []
    while (statement.step()) rows.push(statement.getAsObject() as SqlRow)
    statement.free()
    return rows
  }

  return {
    async run(...statements) {
      let rows: SqlRow[] = []
      database.run('BEGIN')
      try {
        for (const statement of statements) rows = rowsOf(statement)
        database.run('COMMIT')
      } catch (error) {
        database.run('ROLLBACK')
        throw error
      }
      const isChange = statements.some(([text]) => !text.startsWith('SELECT'))
      if (isChange) await set(name, database.export())
      return rows
    },
  }
}
