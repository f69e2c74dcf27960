import type * as api from '@/api/memberCodes'
import type { Context } from 'hono'
import { html } from 'hono/html'
import type { Club, Endpoints, OutsideEndpoints } from '../club'
import { needs, ok } from './answers'
import { codePicture } from './codePicture'
import { memberAddress, type MemberCode, type MemberView, refusingPages, viewOf } from './memberPhone'

export const behindLogin: Endpoints = (side, club) => {
  async function draw(c: Context) {
    const { page, scene, width } = await needs<typeof api.weChatQrCode>(c, 'page', 'scene', 'width', 'env_version')
    if (refusingPages.includes(page)) viewOf(club, { page, scene: String(scene) })
    return ok<typeof api.weChatQrCode>(codePicture(memberAddress(c, club, { page, scene: String(scene) }), width))
  }
  side.post('/common/generateQr', draw)
  side.post('/common/generateQrReturnKey', draw)
}

/** The page behind a code. If the code has expired, it says why. */
function read(club: Club, code: MemberCode): MemberView {
  try {
    return viewOf(club, code)
  } catch (error) {
    return { title: '无法打开', lines: [(error as Error).message], actions: {} }
  }
}

const sheet = (title: string, body: unknown) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <link rel="icon" href="data:," />
      <title>${title}</title>
      <style>
        body {
          max-width: 390px;
          margin: 24px auto;
          padding: 0 16px;
          font: 16px/1.5 sans-serif;
        }
        button,
        a {
          display: block;
          width: 100%;
          min-height: 48px;
          margin-top: 12px;
          font: inherit;
        }
      </style>
      <h1>${title}</h1>
      ${body}
    </html>`

/** The member's phone: the pages behind scanned codes, and a list of the codes for people who have no phone at hand. */
export const outside: OutsideEndpoints = (app, club) => {
  const codeOf = (c: Context) => club.memberCodes[Number(c.req.param('number')) - 1]

  app.get('/demo/member', (c) => {
    const newest = club.memberCodes.map((code, place) => ({ place, ...read(club, code) })).reverse()
    return c.html(
      sheet(
        '会员的手机',
        newest.length
          ? newest.map(({ place, title, lines }) => html`<a href="/demo/member/${place + 1}">${title}：${lines[0]}</a>`)
          : '在应用中生成一个会员码，再刷新此页。',
      ),
    )
  })

  app.get('/demo/member/:number', (c) => {
    const code = codeOf(c)
    if (!code) return c.notFound()
    const { title, lines, actions } = read(club, code)
    return c.html(
      sheet(
        title,
        html`${lines.map((line) => html`<p>${line}</p>`)}
          <form method="post">
            ${Object.keys(actions).map((action) => html`<button name="action" value="${action}">${action}</button>`)}
          </form>`,
      ),
    )
  })

  app.post('/demo/member/:number', async (c) => {
    const code = codeOf(c)
    if (!code) return c.notFound()
    // sent by the member's own page, so no function of `src/api` names it
    const { action } = await needs<{ action: string }>(c, 'action')
    // a second tap does nothing if the action is no longer offered
    read(club, code).actions[action]?.()
    return c.redirect(c.req.path)
  })
}
