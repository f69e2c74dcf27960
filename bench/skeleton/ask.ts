/** The back end's answer to the person who has signed in. */
export async function ask(path: string, method = 'GET', body?: object) {
  const headers = { Loginname: 'manager', authorization: JSON.parse(localStorage.token) as string }
  return (await fetch(`/saas-staff-api${path}`, { method, headers, body: body && JSON.stringify(body) })).json()
}

/** The business analysis of this month, all stores together. */
export const askAnalysis = (path: string, more?: object) => {
  const month = new Date().toLocaleDateString('sv').slice(0, 7)
  const period = { dateType: 2, startTime: `${month}-01 00:00:00`, endTime: `${month}-28 23:59:59` }
  const asking = { storeId: '', brandId: 7, sysUserId: 1001, sysUserIdList: [] }
  return ask(`/dataAnalysis${path}`, 'POST', { ...period, ...asking, ...more })
}
