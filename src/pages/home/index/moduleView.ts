/*
 * Turns a configured module of the home page into a component and its props, taken from the home
 * state. Three components are bundled with this code, and the others share one chunk that is
 * fetched when the first of them is drawn. The caller has to cope with undefined, which stands for
 * an unknown code and, for banners and lecturers, for an empty list.
 */
import { type Component, defineAsyncComponent } from 'vue'
import type { HomeState } from '@/store/home/home'
import { entriesOf } from '@/store/home/lists'
import type { HomeModule } from '@/store/home/types'
import LayerTemplate from '../modules/LayerTemplate.vue'
import Navigation from '../modules/Navigation.vue'
import SwiperBigBanner from '../modules/SwiperBigBanner.vue'

export interface ModuleView {
  is: Component
  props: Record<string, unknown>
}

/** Modules that mostly stand further down come in one file of their own, while the first screenful is drawn. */
const later = () => import('../modules/later')
/**
 * Called once for each component, outside moduleView: a wrapper made anew at each call would be
 * another component to Vue, which would then mount the module afresh.
 */
const lazily = (name: keyof Awaited<ReturnType<typeof later>>) =>
  defineAsyncComponent(async () => (await later())[name] as Component)

const SwiperSmallBanner = lazily('SwiperSmallBanner')
const HotTemplate = lazily('HotTemplate')
const NewTemplate = lazily('NewTemplate')
const NewCAndSRecommend = lazily('NewCAndSRecommend')
const HotCAndSRecommend = lazily('HotCAndSRecommend')
const TeacherBillBoard = lazily('TeacherBillBoard')
export const GuessYouLike = lazily('GuessYouLike')

/** The component of a module and what it gets of the page's data; nothing for an unknown one. */
export function moduleView(
  home: HomeState,
  module: HomeModule,
  index: number,
): ModuleView | undefined {
  const { id, name: title, regionCode = '', type, companyType, dataRange } = module
  // Shared by "newest" and "hottest": both get the same list and differ only in the component that
  // shows it.
  const studies = {
    componentsStyle: module.style,
    title,
    type,
    companyType,
    dataRange,
    index,
    itemArr: home.homeHotNewCourseAndSubject,
  }
  switch (module.moduleCode) {
    case 'big-banner':
      return ofList(SwiperBigBanner, home.homeBigBannerDatas)
    case 'small-banner':
      return ofList(SwiperSmallBanner, home.homeSmallBannerDatas)
    case 'quick-nav':
      // The entries come out of the module's own regionCode, not out of a list in the home state.
      return { is: Navigation, props: { itemArr: entriesOf(regionCode) } }
    case 'layout': {
      const { homeLayoutDatas } = home
      // Here the look is taken from appStyle, whereas the studies above take it from style.
      const look = { layerType: module.appStyle, titleName: title }
      return { is: LayerTemplate, props: { ...look, homeLayoutDatas, index, item: module } }
    }
    case 'rank':
      return {
        is: HotTemplate,
        props: { index, title, itemArr: home.homeHotDatas, regionCode, id, dataRange },
      }
    case 'lecturer':
      return ofList(TeacherBillBoard, home.homeTeacherBillBoradDatas, { title })
    case 'news':
      return { is: NewTemplate, props: { id, itemArr: home.homeNewDatas, title } }
    case 'newest':
      return { is: NewCAndSRecommend, props: studies }
    case 'hottest':
      return { is: HotCAndSRecommend, props: studies }
    default:
      return undefined
  }
}

/**
 * An empty list gives no view at all. Modules that don't pass through here, such as "rank" or
 * "news", get their view even when their list is empty.
 */
const ofList = (is: Component, itemArr: unknown[], props = {}): ModuleView | undefined =>
  itemArr.length ? { is, props: { itemArr, ...props } } : undefined
