/*
 * Sends a running back end more than it should take on, and checks that it refuses with status 422
 * instead of carrying the work out. Queries go through one helper that posts a pipeline for the
 * customers' collection; bodies and an upload are sent by fetch, and a workbook is given straight
 * to its reader. All tests share one back end and the headers of one sign-in, made before the
 * first test. One test is about something else: that writing into joined documents leaves the
 * stored ones alone.
 */
import { startBackend, type TestBackend } from '@backend/testing';
import PizZip from 'pizzip';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { readSheet } from './sheets';

const MB = 1024 * 1024;
let backend: TestBackend;
let headers: Record<string, string>;
beforeAll(async () => {
  backend = await startBackend();
  headers = await backend.signIn('lina');
});
afterAll(() => backend.stop());

/**
 * Takes the stages of a pipeline as arguments and gives the body back as text, so that rows and
 * refusals can be searched alike.
 */
const ask = async (...command: object[]) => {
  const address = `${backend.url}/api/archive/data/command?collectionName=customer_basic_info`;
  const response = await fetch(address, { method: 'POST', headers, body: JSON.stringify({ command }) });
  return { status: response.status, text: await response.text() };
};

/**
 * The end isn't included: numbers(3) is [0, 1, 2].
 */
const numbers = (most: number) => ({ $range: [0, most] });
const each = (input: object, inner: unknown) => ({ $map: { input, in: inner } });
/**
 * Joins the list so far to itself. Forty rounds from [1] would give 2 to the power of 40, about
 * 1.1 million million items, out of a very short query.
 */
const doubled = { $concatArrays: ['$$value', '$$value'] };

// Each case grows in another way, so a bound on one operator alone wouldn't do. The nested lists
// come to 3000 × 3000, nine million items, and the two unwinds to 2000 × 2000, four million rows,
// for each customer.
test.each([
  ['a long list', { $set: { a: numbers(140_000_000) } }],
  ['lists in lists', { $set: { a: each(numbers(3000), each(numbers(3000), { $add: ['$$this', 1] })) } }],
  ['a list that doubles', { $set: { a: { $reduce: { input: numbers(40), initialValue: [1], in: doubled } } } }],
  ['rows of rows', { $set: { a: numbers(2000), b: numbers(2000) } }, { $unwind: '$a' }, { $unwind: '$b' }],
])('a query that makes up too much ends with a sentence: %s', async (_, ...command) => {
  expect(await ask(...(command as object[]))).toMatchObject({
    status: 422,
    text: expect.stringContaining('请缩小范围'),
  });
});

test('what a query joins can be written into, and the stored documents stay as they are', async () => {
  const as = 'shareholders';
  const join = { from: 'customer_shareholder_info', localField: 'id', foreignField: 'content.formData.customerId', as };
  const before = JSON.stringify(backend.store.all('customer_shareholder_info'));
  // The join is tried with and without a pipeline of its own, as both could hand out the stored
  // objects themselves.
  for (const more of [{}, { pipeline: [{ $match: {} }, { $set: { 'content.formData.note': 'x' } }] }]) {
    // The unwind makes one document of the joined list, so the $set after it writes right into
    // what was joined.
    const { status, text } = await ask(
      { $lookup: { ...join, ...more } },
      { $unwind: `$${as}` },
      {
        $set: { [`${as}.content.formData.note`]: 'joined' },
      },
    );
    expect([status, text.includes('joined')]).toEqual([200, true]);
  }
  // Compared as text after both rounds, so a note left in any shareholder's document would show.
  expect(JSON.stringify(backend.store.all('customer_shareholder_info'))).toBe(before);
});

test('a body is read when its sender may send it, and JSON has a bound of its own', async () => {
  const send = async (path: string, size: number, type: string, how: Record<string, string> = {}) => {
    const body = Buffer.alloc(size, ' ');
    const sent = { ...how, 'content-type': type };
    return (await fetch(backend.url + path, { method: 'POST', headers: sent, body })).status;
  };
  // Without a sign-in the answer is 401 although the body is far too large: who sends is judged
  // before how much. Login has to be open to everyone, so its body is held to less than 2 MB.
  expect(await send('/api/archive/document', 60 * MB, 'application/json')).toBe(401);
  expect(await send('/user/login', 2 * MB, 'application/json')).toBe(422);
  expect(await send('/api/archive/document', 21 * MB, 'application/json', headers)).toBe(422);

  const body = new FormData();
  body.set('file', new File([Buffer.alloc(40 * MB)], 'scan.pdf'));
  const { token = '' } = headers;
  // Twice as large as the refused JSON and still accepted, as the bound is that of JSON. Only the
  // token is passed on, because fetch itself sets the content type with the boundary of the form.
  const upload = await fetch(`${backend.url}/api/webfs/fileupload`, { method: 'POST', headers: { token }, body });
  expect(upload.status).toBe(200);
});

test('a small workbook that holds too much isn’t opened', async () => {
  // 26 characters repeated 1,048,576 times are 26 MB of XML, yet so alike that they pack into less
  // than 1 MB.
  const rows = '<row><c><v>1</v></c></row>'.repeat(MB);
  const archive = new PizZip().file(
    'xl/worksheets/sheet1.xml',
    `<worksheet><sheetData>${rows}</sheetData></worksheet>`,
  );
  const content = archive.generate({ type: 'uint8array', compression: 'DEFLATE' });
  // Makes sure that the size of the file can't be the reason for the refusal below.
  expect(content.length).toBeLessThan(MB);
  const reading = readSheet(backend.store, new Blob([new Uint8Array(content)]), { type: 'object' });
  await expect(reading).rejects.toMatchObject({ status: 422, body: { message: expect.stringContaining('内容过多') } });
});
