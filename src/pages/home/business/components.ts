/*
 * Turns a module from the configuration of a business home into a component and its props. The
 * module's name picks the component from a fixed table, and `businessView` gathers the settings
 * and passes on those that the component declares. Hot topics are taken from the store by their
 * place on the page, other lists from the module itself.
 */
import type { Component } from 'vue'
import type { BusinessModule } from '@/store/home/types'
import { listOf } from '@/store/records'
import { store } from '@/store/store'
import Navigation from '../modules/Navigation.vue'
import SwiperBigBanner from '../modules/SwiperBigBanner.vue'
import {
  HotCAndSRecommend,
  HotTemplate,
  NewCAndSRecommend,
  NewTemplate,
  SwiperSmallBanner,
  TeacherBillBoard,
} from '../modules/later'
import CustomCom from './CustomCom.vue'

/** By the names that the configuration of a business home uses. */
const components: Partial<Record<string, Component>> = {
  customCom: CustomCom,
  swiperBigBanner: SwiperBigBanner,
  swiperSmallBanner: SwiperSmallBanner,
  navigation: Navigation,
  hotTemplate: HotTemplate,
  newTemplate: NewTemplate,
  newCAndSRecommend: NewCAndSRecommend,
  hotCAndSRecommend: HotCAndSRecommend,
  teacherBillBoard: TeacherBillBoard,
}

/**
 * `useBusinessHome` asks this too before it fills the store, so both sides agree on which modules
 * read their topics there.
 */
export const hasHotTopics = ({ name, secondCode }: BusinessModule): boolean =>
  name === 'hotTemplate' && secondCode === 'rank-topic'

/** The component that the module at a place names, with what it takes of the module's settings. */
export function businessView(module: BusinessModule, place: number) {
  // A name that the table doesn't know gives undefined, and the caller has to leave that module
  // out.
  const is = components[module.name]
  if (!is) return undefined
  const extraParam = module.extraParam ?? {}
  const settings: Record<string, unknown> = {
    componentsStyle: extraParam.style,
    appStyle: extraParam.appStyle,
    itemArr: hasHotTopics(module)
      ? store.state.home.homeHotDatas[place]
      : listOf<unknown>(module.arrList),
    title: module.title,
    item: module,
    type: extraParam.type || '0',
    dataRange: extraParam.dataRange,
    companyType: extraParam.dataSource,
    regionCode: module.secondCode ?? '',
    id: extraParam.moduleUniqeId,
  }
  // Vue would put undeclared settings on the root element as attributes. A component that declares
  // just `title` and `id` gets these two; one without `props` gets none. The names are read as
  // keys, so props must be declared as an object, not as an array.
  const taken = Object.keys((is as { props?: object }).props ?? {})
  const props = Object.fromEntries(
    Object.entries(settings).filter(([name]) => taken.includes(name)),
  )
  return { is, props }
}
