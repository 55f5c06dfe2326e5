import { settings } from '../commons/session/settings'

const { oauthUrl, urlRoot } = settings().global

/** Addresses of face sign-in and the face-ID settings. */
export default {
  deleteFaceid: `${urlRoot}human/face/empty-face`,
  addUpdateFace: `${urlRoot}human/face/addOrUpdate-face`,
  validatePassword: `${urlRoot}human/face/accessSecret-validate`,
  getFace: `${urlRoot}human/face/get-face`,
  faceLogin: `${oauthUrl}/${urlRoot}app-login-face`,
  validateCompany: `${oauthUrl}/${urlRoot}validate-company-face`,
}
