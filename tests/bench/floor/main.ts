import { Button } from 'vant/es/button'
import { createApp, h } from 'vue'
import { RouterView, createRouter, createWebHashHistory, useRouter } from 'vue-router'
import { createStore } from 'vuex'

/** The least that any client of this make weighs: two pages with a button between them. */
const page = (title: string, next: string) => ({
  setup() {
    const router = useRouter()
    return () =>
      h('main', [h('h1', title), h(Button, { onClick: () => router.push(next) }, () => next)])
  },
})

const router = createRouter({
  history: createWebHashHistory(),
  routes: [
    { path: '/', component: page('one', '/two') },
    { path: '/two', component: page('two', '/') },
  ],
})

createApp({ render: () => h(RouterView) })
  .use(router)
  .use(createStore({ state: {} }))
  .mount('#app')
