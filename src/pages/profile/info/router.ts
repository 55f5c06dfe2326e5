import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const infoRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/center/:id',
    name: 'profile-center',
    component: notBuilt,
    meta: { title: '个人信息' },
  },
  {
    path: '/profile/center/:id/phoneInput',
    name: 'profile-center-phone-input',
    component: notBuilt,
    meta: { title: '添加号码' },
  },
  {
    path: '/profile/center/:id/phoneValidate',
    name: 'profile-center-phone-validate',
    component: notBuilt,
    meta: { title: '手机设置' },
  },
  {
    path: '/profile/center/:id/changeEmail',
    name: 'profile-center-changeEmail',
    component: notBuilt,
    meta: { title: '修改邮箱' },
  },
  {
    path: '/profile/center/:id/changeSummary',
    name: 'profile-center-changeSummary',
    component: notBuilt,
    meta: { title: '学习宣言' },
  },
]
