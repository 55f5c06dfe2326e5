import { at } from './at'

/** Addresses of the news lists. */
export default {
  categoryList: at('system/home-news/categoryList'),
  newsList: at('system/home-news/homePages'),
  buListNew_URL: at('system/home-news/business-home-homePages'),
}
