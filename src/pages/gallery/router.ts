import type { Component } from 'vue'
import type { RouteRecordRaw } from 'vue-router'

/** Shared components in their states, for those who build screens: a page for each file in `sections/`. */
export function galleryRouter(): RouteRecordRaw[] {
  const sections = import.meta.glob<Component>('./sections/*.vue', { import: 'default' })
  return [
    {
      path: '/gallery',
      name: 'gallery',
      component: () => import('./GalleryScreen.vue'),
      meta: { auth: false },
    },
    ...Object.entries(sections).map(([file, component]) => ({
      path: file.replace(/^.*\/(\w+)\.vue$/, '/gallery/$1'),
      component,
      meta: { auth: false },
    })),
  ]
}
