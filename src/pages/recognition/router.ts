import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

export const recognitionRouter = (): RouteRecordRaw[] => [
  { path: '/recognition', name: 'rencognition', component: notBuilt, meta: { title: '企业验证' } },
  {
    path: '/recognitionSetting',
    name: 'rencognitionSetting',
    component: notBuilt,
    meta: { title: '人脸识别设置' },
  },
  {
    path: '/recognitionLogin',
    name: 'recognitionLogin',
    component: notBuilt,
    meta: { title: '人脸识别登录' },
  },
]
