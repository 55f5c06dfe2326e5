import { beforeEach, expect, test } from 'vitest'
import { storedToken } from '../session/session'
import { Cookies } from './cookie'

beforeEach(() => {
  localStorage.clear()
  for (const name of Object.keys(Cookies.get()))
    document.cookie = `${name}=; expires=${new Date(0)}`
})

test('a token with any separator comes back whole, from the cookie and from its copy', () => {
  const token = 'Bearer__a__b=='
  expect(Cookies.set('authorization', token, { expires: 7, secure: false })).toMatch(
    /^authorization=Bearer__a__b==; path=\/; expires=\w{3}, /,
  )
  expect(Cookies.get('authorization')).toBe(token)
  expect(storedToken()).toBe(token)
})

test('a removed cookie leaves an empty copy', () => {
  Cookies.set('authorization', 'x')
  Cookies.remove('authorization')
  expect(localStorage.getItem('save_cookie')).toBe('authorization=')
  expect(storedToken()).toBe('')
})

test('records and other letters survive, and a value nobody can decode does no harm', () => {
  Cookies.set('a(b)', { name: '林晓; 1', list: [1] })
  expect(Cookies.getJSON('a(b)')).toEqual({ name: '林晓; 1', list: [1] })
  document.cookie = 'broken=%E4%ZZ'
  expect(Cookies.get('broken')).toBe('%E4%ZZ')
})
