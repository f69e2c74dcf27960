import type { Club } from '../club'
import { storeName } from './stores'

interface Department {
  id: number
  label: string
  children: Department[]
  sysUserList: { id: number; fullName: string }[]
}

/** The teams of some departments. Their leaders work in the team, whatever department their own record names. */
const teams: Record<string, { label: string; accounts: string[] }[]> = {
  私教部: [{ label: '青少年训练组', accounts: ['allround', 'sunpeng'] }],
  泳池部: [],
}

/** Somebody who helps out on busy days, and has no account. */
const helper = { id: 1201, fullName: '王静', dept: '前台' }

/** A store's departments below the store itself. People without a department stand directly below the store. */
export function departmentsOf(club: Club, storeId: number): Department {
  const people = club.staff.filter(({ posts }) => posts.some((post) => post.storeId === storeId))
  const leading = ['', '店务部']
  const names = new Set([...people.map(({ dept }) => dept), ...Object.keys(teams)])
  const sysUserList = (found: { id: number; fullName: string }[]) => found.map(({ id, fullName }) => ({ id, fullName }))
  const children = [...names]
    .filter((name) => !leading.includes(name))
    .map((label, place) => {
      const id = storeId * 1000 + place * 10
      const groups = (teams[label] ?? []).map((team, n) => ({
        id: id + n + 1,
        label: team.label,
        children: [],
        sysUserList: sysUserList(people.filter(({ account }) => team.accounts.includes(account))),
      }))
      const placed = groups.flatMap((group) => group.sysUserList.map((person) => person.id))
      const rest = people.filter((person) => person.dept === label && !placed.includes(person.id))
      return { id, label, children: groups, sysUserList: sysUserList(label === helper.dept ? [...rest, helper] : rest) }
    })
  return {
    id: storeId * 1000 + 999,
    label: storeName(club, storeId),
    children,
    sysUserList: sysUserList(people.filter(({ dept }) => leading.includes(dept))),
  }
}
