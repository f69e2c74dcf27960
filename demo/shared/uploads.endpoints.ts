/*
 * Takes in uploaded pictures and serves them again. `keep` puts a file into the club's `files` map
 * under a new name and answers with an address, which the first route in `outside` resolves from
 * the same map. Uploads therefore last only as long as the club object, while the demo's own
 * pictures are read from disk.
 */
import type * as api from '@/api/uploads'
import type { Context } from 'hono'
import { randomUUID } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import { extname } from 'node:path'
import type { Club, Endpoints, OutsideEndpoints } from '../club'
import { needs, ok, refuse, wrongCall } from './answers'

/** The account for which no face is found in any picture. */
const FACELESS = 'allround'

/** Stores an uploaded file. `field` is its name in the form that `uploadRequest` builds. */
async function keep(club: Club, c: Context, field: string) {
  const file = (await needs<Record<string, unknown>>(c, 'appVerNum', 'clientType', field))[field]
  if (!(file instanceof File)) wrongCall(`${field} is no file`)
  // The random part keeps two uploads of the same name apart, and the extension stays: 'me.jpg'
  // ends in '.jpg', a name without a dot gets none.
  const name = randomUUID() + extname(file.name)
  club.files.set(name, file)
  return ok<typeof api.upLoadFile>({ success: true, url: `/demo/files/${name}` })
}

export const behindLogin: Endpoints = (side, club) => {
  side.post('/staff/StaffController/uploadHead', (c) => keep(club, c, 'file'))
  side.post('/staff/StaffController/uploadFaceRecognition', (c) => {
    // Has to come before `keep`, so that a refused picture is not stored.
    if (c.var.login.person.account === FACELESS) refuse('未检测到清晰的人脸，请重新拍摄')
    return keep(club, c, 'post')
  })
}

export const outside: OutsideEndpoints = (app, { files }) => {
  app.get('/demo/files/:name', async (c) => {
    const file = files.get(c.req.param('name'))
    return file
      ? new Response(await file.arrayBuffer(), { headers: { 'content-type': file.type || 'application/octet-stream' } })
      : c.notFound()
  })

  // The pattern admits no slash and no dot but the one before 'svg', so a name stays within the
  // pictures folder. A failed read becomes null and ends as not found.
  app.get('/demo/pictures/:name{[\\w-]+\\.svg}', async (c) => {
    const picture = await readFile(new URL(`../pictures/${c.req.param('name')}`, import.meta.url)).catch(() => null)
    return picture ? new Response(picture, { headers: { 'content-type': 'image/svg+xml' } }) : c.notFound()
  })
}
