/** Few organisations have modules of their own: what loads one comes with the first. */
window.customRequire = async (moduleName) => {
  const record = window.klvCustomModules
  const entry = record?.modules?.find((module) => module.moduleName === moduleName)
  if (!record || !entry || entry.isLoad) return
  entry.styleLoadPath = record.styleLoadPath
  const { loadModule } = await import('./ownModule')
  await loadModule(entry)
}
