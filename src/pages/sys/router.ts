/*
 * Lists the routes of the screens around signing in. Each component is given as a function with a
 * dynamic import, so its code is loaded when the route is first visited. The first five entries
 * set `meta.auth` to false, while the last three set no meta of their own.
 */
import type { RouteRecordRaw } from 'vue-router'

export const sysRouter = (): RouteRecordRaw[] => [
  {
    path: '/getpass',
    name: 'getpass',
    component: () => import('./GetpassScreen.vue'),
    meta: { auth: false, title: ' 找回密码' },
  },
  {
    path: '/register',
    name: 'register',
    component: () => import('./RegisterScreen.vue'),
    meta: { auth: false, title: '注册' },
  },
  {
    path: '/prestart',
    name: 'prestart',
    component: () => import('./PreStartScreen.vue'),
    meta: { auth: false },
  },
  {
    path: '/startAD',
    name: 'startAD',
    component: () => import('./StartScreen.vue'),
    meta: { auth: false },
  },
  {
    path: '/guide',
    name: 'guide',
    component: () => import('./GuideScreen.vue'),
    meta: { auth: false },
  },
  { path: '/login', name: 'login', component: () => import('./LoginScreen.vue') },
  { path: '/wechatLogin', name: 'wechatLogin', component: () => import('./WechatLoginScreen.vue') },
  { path: '/resetPass', name: 'resetPass', component: () => import('./ResetPassScreen.vue') },
]
