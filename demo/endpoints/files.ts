/*
 * Takes uploads from staff and serves them again, along with pictures and drawn signatures. An
 * upload is stored in `club.files` under a new name, and the URL in the answer leads to the route
 * in `outside` that reads the same map. Pictures come from disk, while signatures are made from
 * the name in the path.
 */
import { randomUUID } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import { extname } from 'node:path'
import type { Context } from 'hono'
import { needs, ok, wrongCall } from '../answers'
import type { Club, Endpoints, OutsideEndpoints } from '../club'

/**
 * `field` is the form field that holds the file, which differs between the two upload routes:
 * `file` for the head, `post` for the face.
 */
async function keep(club: Club, c: Context, field: string) {
  const file = (await needs(c, 'appVerNum', 'clientType', field))[field]
  if (!(file instanceof File)) wrongCall(`${field} is no file`)
  // The random part keeps two uploads of the same file name from replacing each other; the
  // extension is kept from the original.
  const name = randomUUID() + extname(file.name)
  club.files.set(name, file)
  return ok({ success: true, url: `/demo/files/${name}` })
}

export const behindLogin: Endpoints = (side, club) => {
  side.post('/staff/StaffController/uploadHead', (c) => keep(club, c, 'file'))
  side.post('/staff/StaffController/uploadFaceRecognition', (c) => keep(club, c, 'post'))
}

export const outside: OutsideEndpoints = (app, { files }) => {
  app.get('/demo/files/:name', async (c) => {
    const file = files.get(c.req.param('name'))
    return file
      ? new Response(await file.arrayBuffer(), { headers: { 'content-type': file.type || 'application/octet-stream' } })
      : c.notFound()
  })

  app.get('/demo/pictures/:name{[\\w-]+\\.svg}', async (c) => {
    // A failed read becomes null, so that an absent picture ends in a 404 and not in an error.
    const picture = await readFile(new URL(`../pictures/${c.req.param('name')}`, import.meta.url)).catch(() => null)
    return picture ? new Response(picture, { headers: { 'content-type': 'image/svg+xml' } }) : c.notFound()
  })

  /** Everybody's signature is his name in a quick hand. */
  app.get('/demo/signatures/:name{.+\\.svg}', (c) => {
    // Cuts off `.svg` and drops the characters that would be read as markup inside the SVG. The
    // width below is 100 units a character, but at least 300: two characters give 300, five give
    // 500.
    const name = c.req.param('name').slice(0, -4).replace(/[<>&]/g, '')
    const letters = `font: italic 84px 'Xingkai SC', STXingkai, 'Kaiti SC', KaiTi, cursive; text-anchor: middle`
    return new Response(
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${Math.max(3, name.length) * 100} 130"><text x="50%" y="92" style="${letters}" transform="rotate(-3)">${name}</text></svg>`,
      { headers: { 'content-type': 'image/svg+xml' } },
    )
  })
}
