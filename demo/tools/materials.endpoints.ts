/*
 * Offers folders of pictures to staff and draws the pictures on request. Folders and pictures are
 * built once when the module loads, and the two routes behind the login filter and page them. A
 * picture's address carries a number, from which `bitmap` chooses the colours, so no image is
 * stored.
 */
import type * as api from '@/api/materials'
import type { Endpoints, OutsideEndpoints } from '../club'
import { needs, ok, paged } from '../shared/answers'
import { past } from '../shared/days'

const common = ['开业活动', '夏季减脂塑形海报', '朋友圈早安图', '节日问候', '私教课程介绍', '团课课表模板']
const own = ['滨江店环境', '滨江店教练风采', ...Array.from({ length: 10 }, (_, n) => `滨江店${n + 1}月活动`)]

/**
 * Gives 25 folders: ids 1 to 6 are common, 7 to 13 the reviews counting down from 7, and 14 to 25
 * the store's own. The first has 24 pictures to fill several pages, the fourth is empty.
 */
const folders = [...common, ...Array.from({ length: 7 }, (_, n) => `活动回顾第${7 - n}期`), ...own].map((name, n) => ({
  id: n + 1,
  name,
  isPublic: own.includes(name) ? 0 : 1,
  picCount: n === 0 ? 24 : n === 3 ? 0 : 6,
  createTime: past(-n * 9, '10:20'),
}))

/**
 * Tags repeat every four pictures, so '海报' finds six of the 24 in the first folder. The third
 * picture of folder 2 is 202.bmp; numbers stay unique while a folder has at most 100 pictures.
 */
const tags = ['海报', '横幅', '朋友圈', '课表']
/** The pictures of all folders. One has no address, and one no longer exists. */
const pictures = folders.flatMap((folder) =>
  Array.from({ length: folder.picCount }, (_, n) => ({
    folderId: folder.id,
    tags: `${tags[n % tags.length]} ${n + 1}`,
    url: folder.id === 1 && n === 4 ? '' : `/demo/material/${folder.id === 1 && n === 5 ? 0 : folder.id * 100 + n}.bmp`,
  })),
)

/** Pictures for staff to send to others, in their original sizes. */
export const behindLogin: Endpoints = (side) => {
  side.post('/staff/StaffController/materialFolderPage', async (c) => {
    const sent = await needs<typeof api.materialFolderPage>(c, 'keyWord', 'limit', 'page', 'isPublic')
    const found = folders.filter(
      ({ name, isPublic }) => isPublic === Number(sent.isPublic) && name.includes(sent.keyWord),
    )
    return ok<typeof api.materialFolderPage>(paged(found, sent.page, sent.limit))
  })
  side.post('/staff/StaffController/materialPicPage', async (c) => {
    const sent = await needs<typeof api.materialPicPage>(c, 'keyWord', 'limit', 'page', 'storeId')
    const found = pictures.filter(
      ({ folderId, tags }) => folderId === Number(sent.folderId) && tags.includes(sent.keyWord),
    )
    return ok<typeof api.materialPicPage>(paged(found, sent.page, sent.limit))
  })
}

const SIDE = 1200
/** A picture of four megabytes without compression: coloured rings around a corner. */
function bitmap(number: number) {
  // A BMP header: 14 bytes for the file and 40 for the image, with each number at its fixed
  // offset. What is not written stays zero, which also means no compression. Rows must fill a
  // multiple of four bytes; 1200 * 3 = 3600 does, so a `SIDE` that four does not divide would need
  // padding.
  const head = Buffer.alloc(54)
  head.write('BM')
  head.writeUInt32LE(54 + SIDE * SIDE * 3, 2)
  head.writeUInt32LE(54, 10)
  head.writeUInt32LE(40, 14)
  head.writeInt32LE(SIDE, 18)
  head.writeInt32LE(SIDE, 22)
  head.writeUInt16LE(1, 26)
  head.writeUInt16LE(24, 28)
  // Bytes are in the order blue, green, red.
  const colours = [
    [0x3c, 0x4a, 0x00],
    [0x9e, 0xcd, 0x36],
    [0x00, 0xc7, 0xff],
    [0xf9, 0x61, 0x59],
  ].map((colour) => Buffer.from(colour))
  const dots = Buffer.alloc(SIDE * SIDE * 3)
  for (let place = 0; place < SIDE * SIDE; place++) {
    // Rings are 220 dots wide, from 0 at the corner to 7 at the far end (1695 / 220). With a
    // positive height the rows run upwards, so that corner is at the bottom left.
    const ring = Math.floor(Math.hypot(place % SIDE, Math.floor(place / SIDE)) / 220)
    colours[(ring + number) % colours.length].copy(dots, place * 3)
  }
  return Buffer.concat([head, dots])
}

export const outside: OutsideEndpoints = (app) => {
  // The first digit cannot be 0, so 0.bmp is not found, as the list above intends. `parseInt`
  // stops at the dot: '202.bmp' gives 202.
  app.get('/demo/material/:name{[1-9]\\d*\\.bmp}', (c) => {
    const picture = new Uint8Array(bitmap(parseInt(c.req.param('name'))))
    return new Response(picture, { headers: { 'content-type': 'image/bmp', 'cache-control': 'max-age=3600' } })
  })
}
