import type { MallGoods } from '@/store/integralMall/goods'

/** How many are left; undefined where the record doesn't say so, which isn't none. */
export const stockOf = ({ inventory }: MallGoods): number | undefined =>
  inventory === null || inventory === undefined ? undefined : Math.max(inventory, 0)
