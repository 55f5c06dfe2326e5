/*
 * Addresses for storing, fetching and emptying a face go through `at`, while the two oauth entries
 * join `oauthUrl` and `urlRoot` themselves.
 */
import { at } from './at'
import { settings } from '../commons/session/settings'

/**
 * Read once at import, so the settings must be complete by then.
 */
const { oauthUrl, urlRoot } = settings().global

/** Addresses of face sign-in and the face-ID settings. */
export default {
  deleteFaceid: at('human/face/empty-face'),
  addUpdateFace: at('human/face/addOrUpdate-face'),
  validatePassword: at('human/face/accessSecret-validate'),
  getFace: at('human/face/get-face'),
  faceLogin: `${oauthUrl}/${urlRoot}app-login-face`,
  validateCompany: `${oauthUrl}/${urlRoot}validate-company-face`,
}
