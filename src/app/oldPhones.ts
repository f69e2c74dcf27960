// Phones whose web view is never updated lack these; the build rewrites syntax for them and adds no functions.
function at<T>(this: ArrayLike<T>, place: number) {
  return this[place < 0 ? this.length + place : place]
}
Array.prototype.at ??= at
String.prototype.at ??= at
Object.hasOwn ??= (record, key) => Object.prototype.hasOwnProperty.call(record, key)
Array.prototype.findLastIndex ??= function <T>(this: T[], is: (one: T, place: number, all: T[]) => unknown) {
  let place = this.length - 1
  while (place >= 0 && !is(this[place], place, this)) place--
  return place
}
Array.prototype.findLast ??= function <T>(this: T[], is: (one: T, place: number, all: T[]) => unknown) {
  return this[this.findLastIndex(is)]
}
// Vue writes `inert="false"` where the element has no such property.
if (!('inert' in HTMLElement.prototype))
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    get(this: HTMLElement) {
      return this.hasAttribute('inert')
    },
    set(this: HTMLElement, is: boolean) {
      this.toggleAttribute('inert', is)
    },
  })
