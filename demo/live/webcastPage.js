// Stands for what a webcast service brings to a page: its chat and its questions.
;(() => {
  // Read now because `currentScript` is null by the time the page calls `open`.
  const { src } = document.currentScript

  window.WebcastChannel = {
    open({ id, uid, nickName }, { chat, question }) {
      const address = new URL('/demo/webcast', src)
      address.protocol = address.protocol.replace('http', 'ws')
      address.search = new URLSearchParams({ id, uid, nickName })
      // Messages sent but not yet confirmed, oldest first. Confirmations carry no id, so this
      // order alone pairs them.
      const waiting = []
      let isOver = false
      let socket

      function connect() {
        socket = new WebSocket(address)
        socket.addEventListener('message', ({ data }) => {
          const told = JSON.parse(data)
          if (told.taken) waiting.shift()?.resolve()
          else if (told.question) question(told)
          else chat(told)
        })
        socket.addEventListener('close', () => {
          // `splice(0)` empties the list while handing it over, so a confirmation on the next line
          // can't settle a promise of the lost one.
          for (const { reject } of waiting.splice(0)) reject(new Error('line lost'))
          if (!isOver) setTimeout(connect, 1000)
        })
      }
      connect()

      const send = (said) =>
        new Promise((resolve, reject) => {
          // Refused at once and not queued, so the caller must send again after the reconnect.
          if (socket.readyState !== WebSocket.OPEN) return reject(new Error('no line'))
          waiting.push({ resolve, reject })
          socket.send(JSON.stringify(said))
        })

      return {
        sendChat: (text) => send({ text }),
        sendQuestion: (text) => send({ text, isQuestion: true }),
        close() {
          // Must be set before closing, or the close handler would open a new line a second later.
          isOver = true
          socket.close()
        },
      }
    },
  }
})()
