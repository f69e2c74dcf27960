// What one deployment differs in from the next. The defaults stand in `.env` and suit the demo club.
const env = import.meta.env

/** The back end's origin without a slash at the end; empty means the page's own. */
export const baseUrl: string = env.VITE_API_ROOT
/** A build for a real club. */
export const isRelease: boolean = env.MODE === 'release'
/** The only origin that cameras are played from. */
export const playbackOrigin: string = env.VITE_PLAYBACK_ORIGIN || location.origin
/** The staff side's path on the back end's origin. */
export const baseLocation = '/saas-staff-api'
/** The web front end that members' and staff's codes lead to. */
export const h5Url: string = env.VITE_WEB_ROOT
/** "release", "trial" or "develop": which build of the members' mini program the codes open. */
export const weChatCodeType: string = env.VITE_MINI_PROGRAM_CODES
export const memberMiniProgramId: string = env.VITE_MINI_PROGRAM_ID
/** 512-bit RSA key as SubjectPublicKeyInfo in base64; the back end holds its private half. */
export const passwordKey: string = env.VITE_PASSWORD_KEY
/** Stands first in what the signature of an SMS-code request is made of. */
export const signingSalt: string = env.VITE_SIGNING_SALT
export const appStoreLink: string = env.VITE_APP_STORE_LINK
export const brandName: string = env.VITE_BRAND_NAME
export const servicePhone: string = env.VITE_SERVICE_PHONE
/** Addresses of pictures, or empty for the app's own. */
export const serviceCover: string = env.VITE_SERVICE_COVER
export const servicePortrait: string = env.VITE_SERVICE_PORTRAIT
export const defaultCardCover: string = env.VITE_DEFAULT_CARD_COVER
/** The small picture beside a link that asks for an approval; empty: none. */
export const approvalPicture: string = env.VITE_APPROVAL_PICTURE
/** Where the digits of a voucher stand; empty for the app's own drawing. */
export const voucherTip: string = env.VITE_VOUCHER_TIP
/** The posters' fixed pictures. */
export const posterPictures: Record<'title' | 'ground' | 'up' | 'down' | 'logo' | 'woman' | 'man' | 'code', string> = {
  title: env.VITE_POSTER_TITLE,
  ground: env.VITE_POSTER_GROUND,
  up: env.VITE_POSTER_UP,
  down: env.VITE_POSTER_DOWN,
  logo: env.VITE_POSTER_LOGO,
  woman: env.VITE_POSTER_WOMAN,
  man: env.VITE_POSTER_MAN,
  code: env.VITE_POSTER_CODE,
}
/** Lies over the camera's picture when a face is stored; empty: the app draws a frame. */
export const faceOverlay: string = env.VITE_FACE_OVERLAY
/** Gives its pictures to any page that draws them; empty: none does. */
export const imageHost: string = env.VITE_IMAGE_HOST
/** Where whoever scans a poster's code finds the app. */
export const downloadPage: string = env.VITE_DOWNLOAD_PAGE
/** The outside service that takes feedback, without a slash at the end, and the app's number there. */
export const feedbackRoot: string = env.VITE_FEEDBACK_ROOT
export const feedbackProduct: string = env.VITE_FEEDBACK_PRODUCT
/** The first four characters of every credential for the AI data assistant. */
export const assistantPrefix: string = env.VITE_ASSISTANT_PREFIX
/** On the poster that invites visitors; empty: none. */
export const visitorAddress: string = env.VITE_VISITOR_ADDRESS
export const deletionEmail: string = env.VITE_DELETION_EMAIL
export const rightsNotice: string = env.VITE_RIGHTS_NOTICE
export const companyLine: string = env.VITE_COMPANY_LINE
/** Dialled for a member without a number of his own; empty: the app says that he has none. */
export const fallbackDialNumber: string = env.VITE_FALLBACK_DIAL_NUMBER

// For whoever relies on these names: nothing reads them now.
export const setUrl = baseUrl
export const upLoadUrl = `${baseUrl}/management-pc-api/admin/upload/upload`
