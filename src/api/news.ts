import { settings } from '@/commons/session/settings'

const { urlRoot } = settings().global

/** Addresses of the news lists. */
export default {
  categoryList: `${urlRoot}system/home-news/categoryList`,
  newsList: `${urlRoot}system/home-news/homePages`,
  buListNew_URL: `${urlRoot}system/home-news/business-home-homePages`,
}
