/*
 * Asks a running backend to save contacts with a customer and looks at the status of each answer.
 * The one backend is started before the tests and stopped after them.
 */
import { startBackend, type TestBackend } from '@backend/testing';
import dayjs from 'dayjs';
import { afterAll, beforeAll, expect, test } from 'vitest';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

test('a contact with a customer is dated today at the latest, and noted under the own name', async () => {
  // Without a traceCreator the field is undefined and JSON leaves it out.
  const note = async (days: number, traceCreator?: string) => {
    const traceDate = dayjs().add(days, 'day').format('YYYY-MM-DD');
    const request = 'POST /api/customer/document?collectionName=collection_detail&schemaUniqueCode=collectionDetailAdd';
    return (await backend.ask('makai', request, { formData: { uniqueId: 'cust1005', traceDate, traceCreator } }))
      .status;
  };
  // Today is accepted, tomorrow is refused as invalid, and a note under somebody else's name is
  // forbidden.
  expect([await note(0), await note(1), await note(0, 'user-xulin')]).toEqual([200, 422, 403]);
});
