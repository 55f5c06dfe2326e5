import { lives } from './catalogue'
import { type Route, member, open } from './kernel'
import { refusal, required } from './refusals'

export const createState = () => ({})

const found = (id?: string) => {
  if (!lives.some((live) => live.id === id)) throw refusal('tryAgain')
}

const api = '/api/v1/course-study/gensee-student'

export const routes: Route[] = [
  open('GET', `${api}/simple-detail/:id`, ({ params }) => {
    found(params.id)
    return { genseeStatus: 3 }
  }),
  member('POST', `${api}/access`, ({ body, member: { id } }) => {
    found(required(body, 'genseeId').genseeId)
    return { uid: id, isLecturer: false, supplyType: 2, playTerminal: 0 }
  }),
]
