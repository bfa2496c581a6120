/*
 * Tests the import of the blacklist and the screening of customers against one test server,
 * reading the stored documents back after each change. The steps within a test build on each
 * other: each import starts from the list that the one before has left, and each screening from
 * the result of the last.
 */
import { expect, test } from 'vitest';
import { type BusinessDocument, strict } from '@/core/documents';
import { startServer } from '@/testing';
import { replaceImported } from './blacklist';
import { type Screening, screen } from './screening';

const server = startServer({ user: 'lina' });

const SETTINGS = { notSpace: 'unifiedCreditCode', notRepeat: ['unifiedCreditCode'] };
/**
 * Each entry becomes a line of code, status and newness. Sorting makes the comparison independent
 * of the order of storage, and entries with the same code stay visible as separate lines.
 */
const entries = async () => {
  const found = await strict.getDocuments({ collectionName: 'black_customer', serviceName: 'customer', condition: {} });
  return found
    .map(({ content: { formData } }) => [formData.unifiedCreditCode, formData.blackStatus, formData.isNew].join(' '))
    .sort();
};

test('an import takes the place of the one before, and of typed entries that it names; a failed one of nothing', async () => {
  const [typed, named] = ['91320506MA9B3C2D4T', '91110105MA5T8J2G10'];
  const before = await entries();
  expect(before).toEqual([`${named} in 0`, `${typed} in 0`]);
  // The first two rows come down to the code 123 and count once, the third matches a typed entry
  // once its space is gone, and the last has no name. Two entries remain.
  const rows = [
    { custName: '甲', unifiedCreditCode: 123, nationality: '日本' },
    { custName: '甲二', unifiedCreditCode: '12 3' },
    { custName: '净路', unifiedCreditCode: '91110105 MA5T8J2G10', nationality: '火星' },
    { unifiedCreditCode: '456' },
  ];
  await expect(replaceImported(rows.slice(3), SETTINGS)).rejects.toThrow('没有可导入的行');
  // Storing the new entries is the first step, so when it fails the earlier ones must still be in
  // force.
  await server.backend.fail({ path: '/documents', method: 'POST', status: 500 });
  await expect(replaceImported(rows, SETTINGS)).rejects.toThrow();
  await server.backend.fail();
  expect(await entries()).toEqual(before);

  expect(await replaceImported(rows, SETTINGS)).toBe(2);
  expect(await entries()).toEqual(['123 in 1', `${named} in 1`, `${named} out 0`, `${typed} in 0`]);
  expect(await replaceImported([{ custName: '乙', unifiedCreditCode: '789' }], SETTINGS)).toBe(1);
  // The code named by the first import now stands there twice as `out`: once as typed, once as
  // imported. The other typed entry was in neither workbook and is untouched.
  expect(await entries()).toEqual(['123 out 0', '789 in 1', `${named} out 0`, `${named} out 0`, `${typed} in 0`]);
});

test('a screening finds what has changed in the released customer since the last one', async () => {
  expect(await screen(['cust1004'])).toBe(0);
  const place = { collectionName: 'customer_basic_info_res', serviceName: 'customer' };
  await strict.updateFields({
    ...place,
    searchFactors: [{ conditionKey: 'uniqueId', operation: 'is', conditionValue: 'cust1004' }],
    fieldFactors: [{ fieldName: 'content.formData.legalPerson', fieldValue: '新法人' }],
  });
  expect(await screen(['cust1004'])).toBe(1);
  // The change was counted once; this run compares with the screening that already holds the new
  // value.
  expect(await screen(['cust1004'])).toBe(0);
  const screenings = await strict.getDocuments<BusinessDocument<Screening>>({
    collectionName: 'customer_screen_info',
    serviceName: 'customer',
    condition: { custId: 'cust1004', screenResult: 'change' },
  });
  const changed = screenings[0]?.content.formData.items.filter(({ before, now }) => before !== now);
  // The field `legalPerson` of the customer appears in a screening as the item `legalName`.
  expect(changed).toMatchObject([{ item: 'legalName', now: '新法人' }]);
});
