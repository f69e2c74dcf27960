import { constants, privateDecrypt, publicEncrypt } from 'node:crypto'

/** The private half of the key in `.env`. It guards the demo club's invented people and nothing else. */
const privateKey = `-----BEGIN RSA PRIVATE KEY-----
MIIBOgIBAAJBAJ9syPKZZ0HF2JVdWhqAiOv8eZqwdeuttk2M0xbtqi4/mWE0zg/a
wPz8P8qiRv56u6TY6oinEmxKABtoluQlseUCAwEAAQJAaV2KidwdRHkwJbem/3EI
DX+2FyidJwCORj7WnIbDPQC8dRdVQCGbbUwtlfaUNNpmCii5yJfzPPQspP02w1Qa
AQIhANF9OfGIL2izzZj0h0RyRDEuU2u3tJ/GORK7wZucITNBAiEAwtIMmiwEyFci
CKnM+xSVm/FDPa0z9Xx5ArD0ogg6aaUCIHiKQ+MU56Kpgy311jeuQErESz/6Dra4
ynJbEwZFCl2BAiBhPIF5uZqxe3vLIyTh9IYvjR1ofTg/wF6Nj1CqRr0Q2QIhAKgI
zQhepVwaLzTvdwjGqMokkEbnt1TTFE2fa+GJamH9
-----END RSA PRIVATE KEY-----`

/** The same text as in `.env`. */
export const signingSalt = 'tessaro-9'

export const encrypt = (text: string) =>
  publicEncrypt({ key: privateKey, padding: constants.RSA_PKCS1_PADDING }, Buffer.from(text)).toString('base64')

/** The text that was encrypted with the public key; undefined if it was not. */
export function decrypt(cipherText: string): string | undefined {
  const cipher = Buffer.from(cipherText, 'base64')
  if (cipher.length !== 64) return undefined
  // Node does not remove this padding (0, 2, filler, 0, text), so it is done here
  const block = privateDecrypt({ key: privateKey, padding: constants.RSA_NO_PADDING }, cipher)
  const endOfFiller = block.indexOf(0, 2)
  return block[0] === 0 && block[1] === 2 && endOfFiller > 9 ? block.toString('utf8', endOfFiller + 1) : undefined
}
