import { settings } from '@/commons/session/settings'

const { urlRoot } = settings().global

/** Addresses of the business homes. */
export default {
  homebusinessConUrl: `${urlRoot}system/business-home-config`,
  enHomeConfigFun: `${urlRoot}system/home-config/findByParentId?homeConfigId=`,
  canvasUrl: `${urlRoot}canvas/canvas`,
}
