import { html } from 'hono/html'
import type { OutsideEndpoints } from '../club'
import { messagesOf } from './notices'
import { codesOf } from './scans'

/** A page that shows the app in a frame. Beside it are messages to send to the app, and codes to scan. */
export const outside: OutsideEndpoints = (app, club) => {
  app.get('/demo/push', (c) => {
    const person = club.staff.find(({ account }) => account === 'coach')!
    const coach = { person, storeId: club.stores[0].id, jobId: person.job[0], token: '', pushId: '' }
    const messages = messagesOf(club, coach, 0).map(({ title, sendMsg, payload }) => ({
      title,
      payload: { ...payload, content: sendMsg },
    }))
    return c.html(
      html`<!doctype html>
        <html lang="zh-CN">
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width, initial-scale=1" />
          <link rel="icon" href="data:," />
          <title>推送与扫码</title>
          <style>
            body {
              display: flex;
              flex-wrap: wrap;
              align-items: start;
              gap: 24px;
              margin: 24px;
              font: 16px/1.5 sans-serif;
            }
            main {
              flex: 1 1 320px;
            }
            button {
              min-height: 44px;
              margin: 0 8px 8px 0;
              padding: 0 16px;
              font: inherit;
            }
            code {
              display: block;
              overflow-wrap: anywhere;
              user-select: all;
            }
            iframe {
              position: sticky;
              top: 24px;
              width: 390px;
              max-width: 100%;
              height: 844px;
              border: 1px solid #8a939b;
            }
          </style>
          <main>
            <h1>推送消息</h1>
            <p>用 coach 登录应用后，点击一条消息即可发送。</p>
            ${messages.map((message) => html`<button value="${JSON.stringify(message)}">${message.title}</button>`)}
            <p><a href="/demo/member" target="_blank">会员的手机</a></p>
            <p><a href="/demo/payments" target="_blank">付款服务</a></p>
            <p><a href="/demo/cameras" target="_blank">视频服务</a></p>
            <h1>扫码内容</h1>
            <p>复制一条，粘贴到应用的「扫一扫」中，团购券则粘贴到「团购核销」的「扫码核销」中。</p>
            <dl>
              ${codesOf(club).map(
                ([what, text]) =>
                  html`<dt>${what}</dt>
                    <dd><code>${text}</code></dd>`,
              )}
            </dl>
          </main>
          <iframe src="/" title="应用" allow="camera"></iframe>
          <script>
            const phone = document.querySelector('iframe').contentWindow
            for (const button of document.querySelectorAll('button'))
              button.onclick = () =>
                phone.dispatchEvent(new CustomEvent('pushmessage', { detail: JSON.parse(button.value) }))
          </script>
        </html>`,
    )
  })
}
