/*
 * Holds the cipher against node's own implementation, so that a mistake made alike in both
 * directions would still show.
 */
import { createDecipheriv } from 'node:crypto';
import { expect, test } from 'vitest';
import { decipher, encipher } from './cipher';

// DES-EDE3 with the same key three times is single DES, which node no longer offers by itself.
function decipherWithNode(enciphered: string, key: string) {
  // The buffer starts as zeros and the copy stops at eight bytes: "short" gets three zeros, while
  // "钥匙钥匙", twelve bytes in UTF-8, loses its last four.
  const bytes = Buffer.alloc(8);
  Buffer.from(key).copy(bytes);
  const des = createDecipheriv('des-ede3', Buffer.concat([bytes, bytes, bytes]), null);
  return des.update(enciphered, 'base64', 'utf8') + des.final('utf8');
}

test.each([
  ['secret', 'key45678'],
  ['', 'short'],
  ['密码 with 8+ bytes', 'longer than eight'],
  ['12345678', '钥匙钥匙'],
])('%j under %j can be read by the server and back', (text, key) => {
  const enciphered = encipher(text, key);
  expect(decipherWithNode(enciphered, key)).toBe(text);
  expect(decipher(enciphered, key)).toBe(text);
});

test('nothing is enciphered without a key', () => {
  expect(() => encipher('secret', '')).toThrow('cipherKey');
});
