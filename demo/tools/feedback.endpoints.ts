/*
 * Plays a feedback service with two routes on one path: one accepts the details of the person, the
 * other shows a page with a form. Neither keeps anything or looks at the product id, so each
 * product gets the same page.
 */
import { html } from 'hono/html'
import type { OutsideEndpoints } from '../club'
import { needs } from '../shared/answers'

/** Stands for the outside service that takes feedback. */
export const outside: OutsideEndpoints = (app) => {
  // The result of `needs` is dropped, as the call only serves to check the fields. Status 204
  // allows no body, hence the null.
  app.post('/demo/feedback/products/:id', async (c) => {
    // this belongs to another service, so no function of `src/api` asks it
    await needs<Record<'openid' | 'avatar' | 'nickname' | 'productId', string>>(
      c,
      ...(['openid', 'avatar', 'nickname', 'productId'] as const),
    )
    return c.body(null, 204)
  })
  // The handler puts a thank-you in place of the form and returns false, which stops the browser
  // from sending it. An empty text never gets that far, because `required` blocks the submit
  // event.
  app.get('/demo/feedback/products/:id', (c) =>
    c.html(
      html`<!doctype html>
        <html lang="zh-CN">
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width, initial-scale=1" />
          <title>意见反馈</title>
          <style>
            body {
              margin: 16px;
              font: 16px/1.5 sans-serif;
            }
            h1 {
              font-size: 20px;
            }
            textarea,
            button {
              box-sizing: border-box;
              width: 100%;
              padding: 12px;
              border: 0;
              border-radius: 10px;
              font: inherit;
            }
            button {
              margin-top: 12px;
              background: #00705a;
              color: #fff;
            }
          </style>
          <body>
            <h1>说说您的想法</h1>
            <form onsubmit="this.outerHTML = '谢谢，已收到。'; return false">
              <textarea rows="6" required></textarea>
              <button>提交</button>
            </form>
          </body>
        </html>`,
    ),
  )
}
