/*
 * Posts the member's feedback form through nested helpers: `sentOnce` makes the request, `logged`
 * wraps it and `masked` wraps both.
 */
import { indexApi } from '@/api/home'
import { type Fields, http } from '@/commons/network/http'
import { logged } from '../logged'
import { masked } from '../masked'
import { sentOnce } from '../sentOnce'
import type { HomeContext } from './types'

/** Sends the member's feedback. */
export const feedBackResult = (context: HomeContext, form: Fields): Promise<unknown> =>
  masked(context, () =>
    logged(
      'feedback',
      sentOnce<Fields, undefined, unknown>({
        about: ['feedback'],
        content: form,
        // Spread first, the form can't override the `requestId` handed in here.
        post: (requestId) => http.post(indexApi().homeSaveUserBackDatas, { ...form, requestId }),
      }),
    ),
  )
