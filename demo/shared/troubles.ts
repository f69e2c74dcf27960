import type { HttpBindings } from '@hono/node-server'
import type { Context, Hono } from 'hono'
import { html } from 'hono/html'

interface Troubles {
  title: string
  state?: () => string
  /** What goes wrong, by the text of the button for it. */
  troubles: Record<string, () => void>
}

/** A page with buttons for things that somebody who tries the app cannot wait for. */
export function offerTroubles(app: Hono, path: string, { title, state, troubles }: Troubles) {
  app.post(path, async (c) => {
    const { trouble } = await c.req.parseBody<{ trouble: string }>()
    troubles[trouble]?.()
    return c.redirect(path)
  })
  app.get(path, (c) =>
    c.html(
      html`<!doctype html>
        <html lang="zh-CN">
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width, initial-scale=1" />
          <title>${title}</title>
          <h1>${title}</h1>
          <p>${state?.()}</p>
          <form method="post">
            ${Object.keys(troubles).map((name) => html`<p><button name="trouble" value="${name}">${name}</button></p>`)}
          </form>
        </html>`,
    ),
  )
}

/**
 * An answer that breaks off. It has to begin first: if nothing has come, browsers send the request again by
 * themselves.
 */
export const brokenOff = (c: Context) =>
  new Response(
    new ReadableStream({
      start(stream) {
        stream.enqueue(new TextEncoder().encode('{'))
        setTimeout(() => (c.env as HttpBindings).outgoing.destroy(), 100)
      },
    }),
  )
