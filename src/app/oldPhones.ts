// Phones whose web view is never updated lack these; the build rewrites syntax for them and adds no functions.
function at<T>(this: ArrayLike<T>, place: number) {
  return this[place < 0 ? this.length + place : place]
}
Array.prototype.at ??= at
String.prototype.at ??= at
Object.hasOwn ??= (record, key) => Object.prototype.hasOwnProperty.call(record, key)
