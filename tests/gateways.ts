type Meaning = 'silence' | 'refusal' | 'not now'

/** What answers in the platform's place, as a browser gets it. */
export interface Stranger {
  /** What it means for something that is sent, and for a question. */
  sent: Meaning
  asked: Meaning
  status: number
  type: string
  body: string
  headers?: Record<string, string>
}

const html = 'text/html; charset=utf-8'
const json = 'application/json'

/** What a request meets between the phone and the platform. */
export const strangers: Record<string, Stranger> = {
  "a gateway's sign-in, by a script": {
    sent: 'silence',
    asked: 'silence',
    status: 200,
    type: 'text/html',
    body: "<script>top.self.location.href='http://10.0.0.1/eportal/index.jsp?wlanuserip=a&url=b'</script>",
  },
  "a Wi-Fi's sign-in behind a comment": {
    sent: 'silence',
    asked: 'silence',
    status: 200,
    type: html,
    body: '\r\n<!-- AuthServer 2.1 -->\r\n<HTML><HEAD><META http-equiv="refresh" content="0;url=/login">',
  },
  "a Wi-Fi's sign-in for programs": {
    sent: 'silence',
    asked: 'silence',
    status: 200,
    type: 'text/xml',
    body: '<?xml version="1.0"?><WISPAccessGatewayParam><Redirect/></WISPAccessGatewayParam>',
  },
  'a Wi-Fi that names its sign-in by the status': {
    sent: 'silence',
    asked: 'silence',
    status: 511,
    type: html,
    body: '<html><head><title>Network Authentication Required</title></head></html>',
  },
  "a company's proxy that wants a sign-in": {
    sent: 'refusal',
    asked: 'silence',
    status: 407,
    type: html,
    body: '<!DOCTYPE html PUBLIC "-//W3C//DTD HTML 4.01//EN"><html><head><title>ERROR: Cache Access Denied</title>',
  },
  "a company's filter": {
    sent: 'refusal',
    asked: 'silence',
    status: 403,
    type: 'text/html',
    body: '<html>\n<head><title>Access Denied</title></head><body>该网站已被管理员禁止访问</body></html>',
  },
  'a firewall': {
    sent: 'refusal',
    asked: 'silence',
    status: 405,
    type: html,
    body: '<!doctypehtml><html lang="zh-cn"><title>405</title>您的访问被阻断',
  },
  'a firewall that only speaks': {
    sent: 'refusal',
    asked: 'silence',
    status: 403,
    type: 'text/plain',
    body: 'RBAC: access denied',
  },
  'a firewall without a word': {
    sent: 'refusal',
    asked: 'refusal',
    status: 403,
    type: html,
    body: '',
  },
  'a gateway whose service restarts': {
    sent: 'silence',
    asked: 'silence',
    status: 502,
    type: 'text/html',
    body: '<html>\r\n<head><title>502 Bad Gateway</title></head>\r\n<body>\r\n<center>',
  },
  'a gateway that has given up': {
    sent: 'silence',
    asked: 'silence',
    status: 504,
    type: json,
    body: '{"message":"Endpoint request timed out"}',
  },
  'a gateway that finds no service': {
    sent: 'not now',
    asked: 'not now',
    status: 503,
    type: 'text/plain',
    body: 'no healthy upstream',
  },
  'a gateway that knows no way yet': {
    sent: 'refusal',
    asked: 'silence',
    status: 404,
    type: 'text/plain; charset=utf-8',
    body: '404 page not found\n',
  },
  'a gateway that knows no way yet, as a record': {
    sent: 'refusal',
    asked: 'silence',
    status: 404,
    type: json,
    body: '{"message":"no Route matched with those values"}',
  },
  'a service that has begun, but not its application': {
    sent: 'refusal',
    asked: 'silence',
    status: 404,
    type: 'text/html;charset=utf-8',
    body: '<!doctype html><html lang="zh"><head><title>HTTP状态 404 - 未找到</title>',
  },
  'a page of maintenance': {
    sent: 'silence',
    asked: 'silence',
    status: 200,
    type: html,
    body: '<!DOCTYPE html><html><body>系统维护中，请稍后访问</body></html>',
  },
  'a gateway with too many requests': {
    sent: 'not now',
    asked: 'not now',
    status: 429,
    type: html,
    body: '<html><head><title>429 Too Many Requests</title></head></html>',
    headers: { 'retry-after': '1' },
  },
}
