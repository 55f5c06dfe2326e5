import { at } from './at'

/** Addresses of the business homes. */
export default {
  homebusinessConUrl: at('system/business-home-config'),
  enHomeConfigFun: at('system/home-config/findByParentId?homeConfigId='),
  canvasUrl: at('canvas/canvas'),
}
