/*
 * Lists the routes of the member's personal data and of the screens that change it. Each screen is
 * loaded when its route is first entered.
 */
import type { RouteRecordRaw } from 'vue-router'

export const infoRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/center/:id',
    name: 'profile-center',
    component: () => import('./CenterScreen.vue'),
    meta: { title: '个人信息' },
  },
  {
    path: '/profile/center/:id/phoneInput',
    name: 'profile-center-phone-input',
    // A sibling of the centre's route and not its child, so this screen replaces that one instead
    // of showing inside it. The id must stand in the address here too.
    component: () => import('./PhoneInputScreen.vue'),
    meta: { title: '添加号码' },
  },
  {
    path: '/profile/center/:id/phoneValidate',
    name: 'profile-center-phone-validate',
    component: () => import('./PhoneValidateScreen.vue'),
    meta: { title: '手机设置' },
  },
  {
    path: '/profile/center/:id/changeEmail',
    name: 'profile-center-changeEmail',
    component: () => import('./ChangeEmailScreen.vue'),
    meta: { title: '修改邮箱' },
  },
  {
    path: '/profile/center/:id/changeSummary',
    name: 'profile-center-changeSummary',
    component: () => import('./SummaryScreen.vue'),
    meta: { title: '学习宣言' },
  },
]
