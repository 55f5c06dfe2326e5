// Stands for the messaging service's web library, as far as the client uses it.
;(() => {
  // `document.currentScript` is set only while the script first runs, so the address is worked out
  // here and not when `connect` is called.
  const address = new URL('/demo/chat', document.currentScript.src)
  // Replacing just `http` covers both cases: `http:` becomes `ws:` and `https:` becomes `wss:`.
  address.protocol = address.protocol.replace('http', 'ws')

  const RongIMLib = {
    ConversationType: { CHATROOM: 4 },
    ConnectionStatus: { CONNECTED: 0, CONNECTING: 1, NETWORK_UNAVAILABLE: 3 },
    ErrorCode: {
      TIMEOUT: -1,
      UNKNOWN: -2,
      REJECTED_BY_BLACKLIST: 405,
      NOT_IN_DISCUSSION: 21406,
      NOT_IN_GROUP: 22406,
      NOT_IN_CHATROOM: 23406,
    },
    MessageTag: function MessageTag(isCounted, isPersited) {
      Object.assign(this, { isCounted, isPersited })
    },
  }
  const { CONNECTED, NETWORK_UNAVAILABLE } = RongIMLib.ConnectionStatus

  let socket
  let statusListener
  let receiver
  let count = 0
  // Handlers of the requests still unanswered, by request id. An entry goes when its answer comes
  // or when its five seconds are up.
  const waiting = new Map()

  function ask(request, { onSuccess = () => {}, onError = () => {} } = {}) {
    // Without an open line nothing is queued: the caller hears -1, the value of `TIMEOUT`, after
    // 300 ms. The delay keeps `onError` from running before `ask` has returned.
    if (socket?.readyState !== WebSocket.OPEN) return void setTimeout(onError, 300, -1)
    const id = ++count
    // `delete` gives true only while the entry is there, so a request that was answered can't fail
    // as well.
    const late = setTimeout(() => waiting.delete(id) && onError(-1), 5000)
    waiting.set(id, ({ error, message }) => {
      clearTimeout(late)
      if (error) onError(RongIMLib.ErrorCode[error])
      else onSuccess(message)
    })
    // `id` comes after the spread so that no field of the request can replace it.
    socket.send(JSON.stringify({ ...request, id }))
  }

  function open(token, first) {
    address.searchParams.set('token', token)
    const line = new WebSocket(address)
    // The close event comes later, when `socket` is already the new line. The old line's handler
    // then sees that it was replaced and doesn't reconnect.
    socket?.close()
    socket = line
    line.addEventListener('message', ({ data }) => {
      const told = JSON.parse(data)
      // Ids start at 1, so a message with an id answers a request, and one without is pushed by
      // the server.
      if (told.id) {
        waiting.get(told.id)?.(told)
        waiting.delete(told.id)
      } else if (told.refused) first?.onTokenIncorrect()
      else if (told.userId) {
        first?.onSuccess(told.userId)
        // Cleared after the first success: a reconnect passes on `undefined`, so the page hears of
        // it by the status listener and not by a second `onSuccess`.
        first = undefined
        statusListener?.onChanged(CONNECTED)
      } else receiver?.onReceived(told)
    })
    line.addEventListener('close', () => {
      if (socket !== line) return
      statusListener?.onChanged(NETWORK_UNAVAILABLE)
      // Asked again after the second has passed, since `connect` may have put another line in
      // place meanwhile.
      setTimeout(() => socket === line && open(token, first), 1000)
    })
  }
  // A line may look open long after its network is gone.
  window.addEventListener('offline', () => socket?.close())

  const client = {
    joinChatRoom: (room, earlier, callbacks) => ask({ do: 'join', room, earlier }, callbacks),
    quitChatRoom: (room, callbacks) => ask({ do: 'quit', room }, callbacks),
    sendMessage: (_type, room, content, callbacks) => ask({ do: 'send', room, content }, callbacks),
  }

  const RongIMClient = {
    RegisterMessage: {},
    init: (key) => (RongIMClient.key = key),
    getInstance: () => client,
    setConnectionStatusListener: (listener) => (statusListener = listener),
    setOnReceiveMessageListener: (listener) => (receiver = listener),
    connect: (token, callbacks) => open(token, callbacks),
    registerMessageType(type, objectName, _tag, fields) {
      RongIMClient.RegisterMessage[type] = function Message(values) {
        for (const field of fields) this[field] = values[field]
        this.objectName = objectName
      }
    },
  }
  Object.assign(window, { RongIMLib, RongIMClient })
})()
