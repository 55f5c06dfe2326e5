/*
 * Mounts the bare app that the bench holds the client against: Vue, a router, an empty store and
 * one Vant button. Each route stands for one thing measured, and is reached by its address or,
 * between the first two, by the button.
 */
import { Button } from 'vant/es/button'
import { createApp, h, reactive } from 'vue'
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

const many = (count: number) => Array.from({ length: count }, (_, place) => place)

/** A hundred questions of four options, and nothing behind them. */
const paper = {
  setup() {
    // The one render function below reads this for all questions, so a single choice draws all 400
    // options again.
    const chosen = reactive<Record<number, number>>({})
    const option = (question: number, place: number) =>
      h('label', { class: 'option' }, [
        h('input', {
          type: 'radio',
          name: `q${question}`,
          checked: chosen[question] === place,
          onChange: () => (chosen[question] = place),
        }),
        `Option ${place}`,
      ])
    return () =>
      many(100).map((question) =>
        h('section', [
          h('h2', `Question ${question}`),
          many(4).map((one) => option(question, one)),
        ]),
      )
  },
}

const rows = {
  render: () => many(1000).map((place) => h('a', { class: 'row', href: '#' }, `Row ${place}`)),
}

const video = { render: () => h('video', { src: 'lesson.mp4', preload: 'auto', muted: true }) }

/**
 * What follows the # never reaches the server, which therefore has to know the built files only
 * and no routes.
 */
const router = createRouter({
  history: createWebHashHistory(),
  routes: [
    { path: '/', component: page('one', '/two') },
    { path: '/two', component: page('two', '/') },
    { path: '/paper', component: paper },
    { path: '/rows', component: rows },
    { path: '/video', component: video },
  ],
})

// Render functions throughout, so the build needs neither a Vue plugin nor the template compiler.
createApp({ render: () => h(RouterView) })
  .use(router)
  .use(createStore({ state: {} }))
  .mount('#app')
