/*
 * Builds the mall's catalogue in memory from compact rows, along with its categories, banners,
 * pick-up stations and notices. Each group of rows belongs to the category at the same index, and
 * goods get their ids from their position across the groups. Other data leans on those positions,
 * so the order of the rows matters. The create functions return new objects on each call, which
 * callers may then change.
 */
import { type Product, banner, product } from '../company/pictures'

export interface Goods {
  id: string
  name: string
  masterImgPath: string
  images: { path: string }[]
  /** Price in points. */
  integral: number
  saleCount: number
  inventory: number
  categoryId: string
  categoryName: string
  description: string
  isOnShelf: boolean
  isRecommended: boolean
}

export const categories = ['办公好物', '生活家居', '数码配件', '节日礼盒'].map(
  (categoryName, place) => ({ id: `goods-category-${place + 1}`, categoryName }),
)

/**
 * Taken from the signature of product, so a shade it doesn't accept fails to compile in the rows
 * below.
 */
type Shade = Parameters<typeof product>[1]
type Row = [name: string, kind: Product, shade: Shade, price: number, sold: number, stock: number]

/**
 * Append rather than insert or reorder: ids follow position. The second banner links to goods-7,
 * the seventh row here, and the seeded orders pick goods by index, up to 24, the last row. The
 * fourth category has no group, so it stays empty.
 */
const rows: Row[][] = [
  [
    ['青澜纪念马克杯', 'mug', 'blue', 12, 326, 48],
    ['硬壳方格笔记本 A5（含三支替换内芯，附书签带与收纳袋）', 'notebook', 'coral', 8, 412, 120],
    ['护眼阅读台灯', 'lamp', 'amber', 38, 67, 1],
    ['桌面绿植·虎皮兰', 'plant', 'slate', 10, 158, 36],
    ['帆布通勤包', 'bag', 'green', 18, 204, 52],
    ['极简周计划本', 'notebook', 'violet', 6, 388, 96],
    ['图书卡 50 元', 'card', 'amber', 25, 512, 200],
    ['磨砂随行杯', 'mug', 'slate', 15, 143, 40],
    ['年度复盘手账', 'notebook', 'green', 9, 96, 0],
  ],
  [
    ['不锈钢保温杯 500ml', 'bottle', 'blue', 20, 275, 64],
    ['全自动晴雨伞', 'umbrella', 'violet', 16, 231, 45],
    ['手冲咖啡杯', 'mug', 'coral', 14, 88, 30],
    ['运动水壶', 'bottle', 'green', 11, 167, 75],
    ['便携购物袋', 'bag', 'coral', 5, 590, 300],
    ['多肉植物盆栽', 'plant', 'amber', 7, 122, 28],
    ['床头小夜灯', 'lamp', 'violet', 13, 79, 33],
    ['儿童安全反光伞', 'umbrella', 'amber', 17, 54, 22],
  ],
  [
    ['头戴式降噪耳机', 'headphones', 'slate', 990, 3, 5],
    ['便携蓝牙音箱', 'speaker', 'coral', 40, 61, 12],
    ['有线入耳式耳机', 'headphones', 'blue', 19, 184, 58],
    ['桌面小音箱', 'speaker', 'green', 32, 45, 18],
    ['数码收纳包', 'bag', 'slate', 12, 136, 70],
    ['视频会员月卡', 'card', 'violet', 15, 402, 500],
    ['话费充值卡 30 元', 'card', 'blue', 22, 633, 500],
    ['初代学习音箱', 'speaker', 'violet', 30, 19, 4],
  ],
]

const describe = (name: string) => `<p>${name}，由积分商城统一采购，支持自提与快递。</p>
<table><tr><th>材质</th><td>环保材料</td></tr><tr><th>产地</th><td>浙江杭州</td></tr><tr><th>保修</th><td>自签收起 12 个月</td></tr></table>
<p><img src="/${product('card', 'blue')}" onerror="window.harmed = true"></p><script>window.harmed = true</script>
<p>如有质量问题，请在签收后 7 天内联系行政服务台。</p>`

/**
 * An id counts the goods of all earlier groups first. The first row of the second group has nine
 * before it, so it gets 9 + 0 + 1, goods-10. In each group the second and fifth rows are
 * recommended.
 */
export const createGoods = (): Goods[] =>
  rows.flatMap((own, at) =>
    own.map(([name, kind, shade, integral, saleCount, inventory], place) => {
      // The main picture is also the first of two images. The second shows the same kind in amber,
      // or in blue if the goods are amber already, so the two differ.
      const path = product(kind, shade)
      return {
        id: `goods-${rows.slice(0, at).flat().length + place + 1}`,
        name,
        masterImgPath: path,
        images: [{ path }, { path: product(kind, shade === 'amber' ? 'blue' : 'amber') }],
        integral,
        saleCount,
        inventory,
        categoryId: categories[at]!.id,
        categoryName: categories[at]!.categoryName,
        description: describe(name),
        isOnShelf: name !== '初代学习音箱',
        isRecommended: place === 1 || place === 4,
      }
    }),
  )

export const banners = (client: string) => [
  { path: banner('gifts', '积分兑好礼', '学习攒下的每一分，都有回响'), url: '' },
  {
    path: banner('digital', '图书卡上新', '一张卡，一整年的书单'),
    url: `${client}#/integral-mall/detail/goods-7`,
  },
]

/** Where goods can be picked up. */
export const stations = [
  { id: 'station-1', area: '上海', name: '浦东总部 A 座一层行政服务台' },
  { id: 'station-2', area: '上海', name: '漕河泾研发中心 3 号楼前台' },
  { id: 'station-3', area: '上海', name: '张江创新园 8 号楼收发室' },
  { id: 'station-4', area: '杭州', name: '滨江办公区二层服务台' },
]

const DAY = 86_400_000
const titles = [
  '春节期间暂停发货的通知',
  '图书卡、话费卡已补货',
  '自提点营业时间调整：浦东总部服务台周六照常开放，漕河泾与张江自提点请于工作日领取',
  '关于部分商品延迟发货的说明',
  '积分商城新增“数码配件”分类',
  '年度积分清零规则说明',
  '杭州滨江自提点启用',
  '抽奖活动中奖名单公示',
  '积分商城用户调研结果',
  '国庆期间物流安排',
  '帆布通勤包质量问题召回说明',
  '积分商城正式上线',
]

/**
 * Notices come out newest first, nine days apart: the first is one day old, the second ten, the
 * twelfth 11 * 9 + 1 = 100. Every second one has an empty summary.
 */
export const createNotices = () =>
  titles.map((title, place) => ({
    id: `mall-notice-${place + 1}`,
    title,
    publisher: '积分商城运营组',
    publishTime: Date.now() - (place * 9 + 1) * DAY,
    summary: place % 2 ? '' : '请各位同事合理安排兑换与领取时间。',
    content: `<p>${title}。</p><p>具体安排以本公告为准，如有疑问请联系积分商城运营组。</p><script>window.harmed = true</script>`,
  }))
