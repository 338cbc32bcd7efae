import type { FastifyInstance } from 'fastify'
import { contactInfo } from './contact'

// The page that the operator's live-chat service would serve. It runs without the app: the visitor's name comes in the
// address, as does what the first message is about, and every message is answered with the same line. Inside the app it
// speaks the language that was chosen there. What was said stays until the window is closed.
const PAGE = `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<link rel="icon" href="data:,">
<title>Live chat</title>
<style>
  :root { color-scheme: dark; font: 16px/1.4 -apple-system, Roboto, "Segoe UI", "Noto Sans SC", sans-serif }
  body { margin: 0; height: 100dvh; display: flex; flex-direction: column; background: #161616; color: #d8d8dc }
  main { flex: 1; overflow: auto; padding: 16px; display: flex; flex-direction: column; gap: 8px }
  p { white-space: pre-line; margin: 0; max-width: 78%; padding: 10px 14px; border-radius: 14px; background: #29292c; align-self: start }
  p.mine { background: #3d1a25; color: #fff; align-self: end }
  form { display: flex; gap: 8px; padding: 12px 16px; background: #1f1f21 }
  input, button { font: inherit; border: 0; border-radius: 10px; padding: 12px 14px; color: #fff }
  input { flex: 1; min-width: 0; background: #29292c } button { background: #e31942 }
</style>
<main></main>
<form><input aria-label="Message" autocomplete="off"><button></button></form>
<script>
  const TEXTS = {
    zh: ['{0}您好，这里是在线客服，请问有什么可以帮您？', '谢谢！现在没有客服在线，请发邮件至 ${contactInfo.email}。', '发送'],
    en: ['Hello{0}, this is online support. How can we help?', 'Thank you! Nobody is here right now. Please write to ${contactInfo.email}.', 'Send'],
    ru: ['Здравствуйте{0}! Это онлайн-поддержка. Чем помочь?', 'Спасибо! Сейчас операторов нет на связи. Напишите, пожалуйста, на ${contactInfo.email}.', 'Отправить'],
  }
  const appLanguage = () => {
    try {
      return parent === window ? '' : parent.document.documentElement.lang
    } catch {
      // The app is on another site.
      return ''
    }
  }
  const lang = (appLanguage() || navigator.language).slice(0, 2)
  const [hello, answer, send] = TEXTS[lang] ?? TEXTS.en
  let said = []
  try {
    said = JSON.parse(sessionStorage.getItem(location.href)) ?? []
  } catch {
    // Some browsers keep nothing for a page inside another.
  }
  const show = ({ text, isMine }) => {
    const line = document.createElement('p')
    line.textContent = text
    line.className = isMine ? 'mine' : ''
    document.querySelector('main').append(line)
    line.scrollIntoView()
  }
  const say = (text, isMine = false) => {
    said.push({ text, isMine })
    show({ text, isMine })
    try {
      sessionStorage.setItem(location.href, JSON.stringify(said))
    } catch {}
  }
  const answerSoon = () => setTimeout(() => say(answer), 900)
  const visitorName = () => {
    try {
      // The text is not encoded for an address, so its "+" must be read from the address itself.
      const extra = /[?&]extra=([^&]*)/.exec(location.search)?.[1] ?? ''
      const bytes = Uint8Array.from(atob(decodeURIComponent(extra)), (character) => character.charCodeAt(0))
      return JSON.parse(new TextDecoder().decode(bytes)).visitorName ?? ''
    } catch {
      return ''
    }
  }
  const hasWritten = said.some(({ isMine }) => isMine)
  let about = (!hasWritten && new URLSearchParams(location.search).get('about')) || ''
  if (about) about += '\\n\\n'
  const name = visitorName()
  said.forEach(show)
  if (!said.length) say(hello.replace('{0}', name && (lang === 'zh' ? name + '，' : ', ' + name)))
  if (said.at(-1).isMine) answerSoon()
  document.querySelector('button').textContent = send
  document.querySelector('form').onsubmit = (event) => {
    event.preventDefault()
    const input = document.querySelector('input')
    if (!input.value.trim()) return
    say(about + input.value, true)
    about = ''
    input.value = ''
    answerSoon()
  }
</script>
</html>`

/** Stands in for the operator's live chat, which is a web page of its own. */
export const liveChat = (server: FastifyInstance): void =>
  void server.get('/livechat', (_request, reply) =>
    reply.type('text/html; charset=utf-8').send(PAGE),
  )
