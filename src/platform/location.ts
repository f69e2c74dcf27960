export interface Position {
  latitude: number
  longitude: number
}

const COARSE_FIX = 10_000
const STILL_TRUE = 60_000

const ask = (options: PositionOptions) =>
  new Promise<GeolocationPosition>((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(resolve, reject, options),
  )

/** An accurate fix if one comes within `patience` ms, else a coarse one; undefined when refused or out of reach. */
export async function currentPosition({ patience = 3000 } = {}): Promise<Position | undefined> {
  try {
    const { coords } = await ask({ enableHighAccuracy: true, timeout: patience }).catch(
      (error: GeolocationPositionError) => {
        if (error.code === error.PERMISSION_DENIED) throw error
        return ask({ timeout: COARSE_FIX, maximumAge: STILL_TRUE })
      },
    )
    return { latitude: coords.latitude, longitude: coords.longitude }
  } catch {
    return undefined
  }
}
