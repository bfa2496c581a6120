import { startBackend, type TestBackend } from '@backend/testing';
import dayjs from 'dayjs';
import { afterAll, beforeAll, expect, test } from 'vitest';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

test('a contact with a customer is dated today at the latest', async () => {
  const noteOn = async (days: number) => {
    const traceDate = dayjs().add(days, 'day').format('YYYY-MM-DD');
    const request = 'POST /api/customer/document?collectionName=collection_detail&schemaUniqueCode=collectionDetailAdd';
    return (await backend.ask('makai', request, { formData: { uniqueId: 'cust1005', traceDate } })).status;
  };
  expect([await noteOn(0), await noteOn(1)]).toEqual([200, 422]);
});
