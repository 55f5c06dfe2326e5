/** The object that DingTalk's in-app browser gives to its pages. */
interface DingTalk {
  ready(callback: () => void): void
  biz: { navigation: { setTitle(options: { title: string }): void } }
}

export function setDingTalkTitle(title: string): void {
  const { dd } = window as { dd?: DingTalk }
  dd?.ready(() => dd.biz.navigation.setTitle({ title }))
}
