/** 1 granted, -1 refused for good (only the phone's settings can change it), 0 refused this time. */
export type PermissionAnswer = 1 | -1 | 0

/**
 * A browser asks the person by itself when the thing is used. Its camera never stands in the way here: the scanner also
 * takes typed codes, and says when there is no camera.
 */
export async function requestPermission(name: 'camera' | 'location'): Promise<PermissionAnswer> {
  if (name === 'camera') return 1
  try {
    const { state } = await navigator.permissions.query({ name: 'geolocation' })
    return state === 'denied' ? -1 : 1
  } catch {
    return 1
  }
}

/** This app's page in the phone's settings; false when it did not open, as in a browser. */
export const openAppSettings = () => Promise.resolve(false)
