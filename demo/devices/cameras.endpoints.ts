/*
 * Lists the store's camera groups and cameras from club.cameras and serves the streams that these
 * lists point to. Both lists are narrowed to the login's store and then cut into pages. A playUrl
 * from cameraList leads to the route in outside, which reads only the file name; the camera's id
 * in the address does not change what is streamed.
 */
import type * as api from '@/api/cameras'
import { checkStore } from '../account/login'
import type { Endpoints, OutsideEndpoints } from '../club'
import { needs, ok, paged } from '../shared/answers'
import { camerasIn } from './cameras'
import { streamFile } from './stream'

/** For the older camera pages, which play a fixed address and open no session. */
export const behindLogin: Endpoints = (side, club) => {
  side.post('/staff/equipment/cameraGroupList', async (c) => {
    const { storeId, page, limit } = await needs<typeof api.cameraGroupList>(c, 'storeId', 'page', 'limit')
    checkStore(c.var.login, storeId)
    const areas = club.cameras.areas.filter((area) => area.storeId === c.var.login.storeId)
    return ok<typeof api.cameraGroupList>(
      paged(
        areas.map(({ id, name, cover }): api.CameraGroup => ({ id, name, previewImage: cover })),
        page,
        limit,
      ),
    )
  })

  side.post('/staff/equipment/cameraList', async (c) => {
    const { groupId, page, limit } = await needs<typeof api.cameraList>(c, 'groupId', 'page', 'limit')
    // camerasIn has already dropped other stores' cameras, so the group of another store gives an
    // empty list and no refusal.
    const cameras = camerasIn(club, c.var.login.storeId).filter(({ areaId }) => areaId === Number(groupId))
    const rows = cameras.map(({ id, name, cover }): api.Camera => ({
      id,
      name,
      previewImage: cover,
      playUrl: `/demo/streams/${id}/index.m3u8`,
    }))
    return ok<typeof api.cameraList>(paged(rows, page, limit))
  })
}

/**
 * With no session to give a beginning, all these streams count from the moment this module was
 * loaded.
 */
const opened = Date.now()

export const outside: OutsideEndpoints = (app) => {
  app.get('/demo/streams/:camera/:file', async (c) => (await streamFile(c.req.param('file'), opened)) ?? c.notFound())
}
