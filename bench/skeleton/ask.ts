/** The back end's answer to the person who has signed in. */
export async function ask(path: string, method = 'GET', body?: object) {
  const headers = { Loginname: 'manager', authorization: JSON.parse(localStorage.token) as string }
  return (await fetch(`/saas-staff-api${path}`, { method, headers, body: body && JSON.stringify(body) })).json()
}
