// The contract templates of the stores.

const terms = `
<h3>第一条 会籍使用</h3>
<p>会籍自生效之日起计算有效期，仅限会员本人凭会员码或人脸入场，不得转借他人。开放区域见下图：</p>
<p><img src="/demo/pictures/floor.svg" width="1200" height="480" alt="场馆平面图"></p>
<h3>第二条 请假</h3>
<table border="1"><tbody>
<tr><th>会籍时长</th><th>可请假次数</th><th>每次最短</th><th>累计最长</th><th>办理方式</th></tr>
<tr><td>三个月</td><td>1次</td><td>7天</td><td>15天</td><td>到店办理</td></tr>
<tr><td>一年</td><td>3次</td><td>7天</td><td>60天</td><td>到店或线上办理</td></tr>
</tbody></table>
<script>document.body.textContent = 'a script of the terms ran'</script>
<p onclick="alert(1)">请假期间有效期顺延，已预约的课程须先取消。</p>
${[
  ['课程', '课程须提前预约，开课前两小时内取消或未到场的，按已上课计算。'],
  ['转让', '会籍与课程可转让一次，由双方到店办理，手续费以门店公示为准。'],
  ['健康', '会员确认身体状况适合运动。患有心脏病、高血压等疾病的，应事先告知并遵医嘱。'],
  ['物品', '贵重物品请自行保管，储物柜仅限当日使用，闭店后由门店清理。'],
  ['解除与退费', '自签订之日起七日内且未入场使用的，会员可无理由解除合同并全额退费。'],
  ['争议', '因本合同发生争议的，双方协商解决；协商不成的，由门店所在地人民法院管辖。'],
]
  .map(([title, text], n) => `<h3>第${'三四五六七八'[n]}条 ${title}</h3><p>${text}</p>`)
  .join('')}`

/**
 * Used for templates of type 3 in place of the longer terms above.
 */
const transferTerms = `
<h3>第一条 转让</h3><p>转让方自愿将上列权益一次性转给受让方，三方签齐后立即生效，原权益同时失效。</p>
<h3>第二条 费用</h3><p>手续费由受让方承担，完成过户后不予退还。</p>`

/**
 * on('a', 'b') gives { a: 1, b: 1 }.
 */
const on = (...names: string[]) => Object.fromEntries(names.map((name) => [name, 1]))
/**
 * Every template starts with all of these at 1. One that differs sets its own to 0.
 */
const switches = on(
  ...['iSn', 'iCategory', 'iUname', 'iSex', 'iMobile', 'iIdCard', 'iAddress', 'iUrgentName', 'iUrgentMobile'],
  ...['iGive', 'iDiscount', 'iStore', 'iPayType', 'iPayWay', 'iOpenType', 'iEffectiveDate', 'iBuyDate', 'iRemark'],
  ...['iManager', 'iSysUserSign', 'iMemberSign', 'iSignDate', 'iRegulation'],
)

/** 1 for sales paid in full, 2 for deposits, 3 for transfers. */
type Kind = 1 | 2 | 3

/**
 * The extra fields come last so that they can replace any of the others: 502 has iGive and
 * iDiscount at 0, and 511 has no logo or seal. The terms follow from the type alone.
 */
const make = (id: number, storeId: number, contractType: Kind, title: string, more: object = {}) => ({
  id,
  storeId,
  contractType,
  title,
  logoUrl: '/demo/pictures/logo.svg',
  sealUrl: '/demo/pictures/seal.svg',
  regulation: contractType === 3 ? transferTerms : terms,
  ...switches,
  ...more,
})

/**
 * The first template of each store is the one that templateOf falls back on, so those of type 1
 * must stay in front. Ids must be unique across stores, as they are looked up without the store.
 */
export const templates = [
  make(501, 101, 1, '会员服务合同'),
  make(502, 101, 2, '会员定金合同', { iGive: 0, iDiscount: 0 }),
  make(503, 101, 3, '会员权益转让合同', { transferConfig: on('sourceName', 'targetName') }),
  make(504, 101, 3, '亲属转让合同', {
    transferConfig: { sourceIdCard: 0, targetIdCard: 0, sourceGoodsTable: 1, targetGoodsTable: 1 },
  }),
  make(511, 102, 1, '会员服务合同', { logoUrl: '', sealUrl: '' }),
  make(512, 102, 2, '会员定金合同'),
  make(521, 103, 1, '会员服务合同', { iUrgentName: 0, iUrgentMobile: 0 }),
  make(522, 103, 2, '会员定金合同'),
  make(523, 103, 3, '会员权益转让合同'),
]

/**
 * A missing id becomes NaN and matches nothing, so the store's first template is taken: 511 for
 * store 102. An id that exists wins even if it belongs to another store. A store without templates
 * would give undefined.
 */
export const templateOf = (storeId: number, id?: unknown) =>
  templates.find((one) => one.id === Number(id)) ?? templates.find((one) => one.storeId === storeId)!
