/** What the texts of the activities say in English. */
export const activityEnglish: Record<string, string> = {
  数字化转型先锋班: 'Digital Pioneers',
  财务共享中心上岗班: 'Starting at the Finance Centre',
  校招新人集训营: 'Graduate Boot Camp',
  客户经理实战班: 'Account Managers in Practice',
  精益改善绿带班: 'Lean Green Belt',
  年度安全员复训: 'Yearly Safety Refresher',
  海外业务拓展班: 'Growing Abroad',
  产品创新工作坊: 'Product Innovation Workshop',
  '新任经理训练营 · 秋季班': 'New Managers, Autumn Class',
  质量工程师认证班: 'Certified Quality Engineers',
  供应商审核员培训: 'Supplier Auditors',
  线上健步走挑战: 'Online Walking Challenge',
  行业峰会直通车: 'Direct to the Industry Summit',
  公益植树日报名: 'Join Our Tree Planting Day',
}
