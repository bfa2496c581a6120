import { DES, ECB, Utf8, WordArray } from 'crypto-es';
import { settings } from './settings';

/** A password as it travels to the server. */
export const encryptByDES = (text: string): string => encipher(text, settings.cipherKey);

/**
 * The cipher that the sign-in server expects for passwords: DES in ECB mode, PKCS #7 padding, written as Base64.
 * The key's UTF-8 bytes are padded with zeros, or cut, to eight.
 */
export function encipher(text: string, key: string): string {
  return DES.encrypt(Utf8.parse(text), keyBytes(key), { mode: ECB }).toString();
}

/** The text behind `encipher`'s output; fails when it was made with another key. */
export function decipher(enciphered: string, key: string): string {
  return DES.decrypt(enciphered, keyBytes(key), { mode: ECB }).toString(Utf8);
}

function keyBytes(key: string): WordArray {
  // With an empty key the "encrypted" password would be readable by anyone.
  if (!key) throw new Error('The sign-in cipher key (start-up setting cipherKey) is not set.');
  const bytes = new Uint8Array(8);
  bytes.set(new TextEncoder().encode(key).subarray(0, 8));
  return WordArray.create(bytes);
}
