/*
 * Builds the records for the three face recognition screens, each imported when its route is
 * entered. Two names begin with `rencognition` and one with `recognition`; navigation by name
 * needs exactly these strings.
 */
import type { RouteRecordRaw } from 'vue-router'

export const recognitionRouter = (): RouteRecordRaw[] => [
  {
    path: '/recognition',
    name: 'rencognition',
    component: () => import('./CompanyCheckScreen.vue'),
    meta: { title: '企业验证' },
  },
  {
    path: '/recognitionSetting',
    name: 'rencognitionSetting',
    component: () => import('./FaceSettingScreen.vue'),
    meta: { title: '人脸识别设置' },
  },
  {
    path: '/recognitionLogin',
    name: 'recognitionLogin',
    component: () => import('./FaceLoginScreen.vue'),
    meta: { title: '人脸识别登录' },
  },
]
