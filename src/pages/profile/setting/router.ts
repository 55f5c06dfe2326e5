/*
 * Routes of the settings, with the password change, the about page, the document preview and the
 * choice of language. Each screen is imported inside a function, so its code loads when its route
 * is first visited.
 */
import type { RouteRecordRaw } from 'vue-router'

export const settingRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/setting',
    name: 'profile-setting',
    component: () => import('./SettingScreen.vue'),
    meta: { title: '设置' },
  },
  {
    path: '/profile/setting/modifyPwd/:step',
    name: 'setting-modify-password',
    // `step` is a required part: `/profile/setting/modifyPwd` without it doesn't match this route.
    component: () => import('./ModifyPasswordScreen.vue'),
    meta: { title: '修改密码' },
  },
  {
    path: '/profile/setting/about',
    name: 'setting-about',
    component: () => import('./AboutScreen.vue'),
    meta: { title: '关于我们' },
  },
  {
    path: '/profile/setting/documentPreview',
    name: 'document-preview',
    component: () => import('./DocumentPreviewScreen.vue'),
    meta: { title: '文档预览模式' },
  },
  {
    path: '/profile/language',
    name: 'language',
    component: () => import('./LanguageScreen.vue'),
    meta: { title: '语言' },
  },
]
