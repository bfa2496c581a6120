/*
 * Checks how codes are counted and how an approved drawdown becomes a contract, each test on a
 * backend it starts and stops itself. The expected codes follow from the records that backend
 * begins with and from the calls made before, so the order of the lines within a test matters.
 */
import type { Stored } from '@backend/server/contract';
import { withFields } from '@backend/store/versions';
import { startBackend } from '@backend/testing';
import { expect, test } from 'vitest';
import { agreementFor, nextMainCode, nextSubCode } from './contractCodes';
import { settleDrawdown } from './drawdowns';

test('no code is given twice, and none is lost with what could not be stored', async () => {
  const { store, stop } = await startBackend();
  expect([nextMainCode(store, 'F'), nextMainCode(store, 'S')]).toEqual(['F0011', 'S0004']);
  const types = ['1', '2', '3', '6', '8', '5'];
  // Type '5' has no ending and so gets no code; type '6' adds four digits without a letter.
  expect(types.map((type) => nextSubCode(store, 'F0001', type))).toEqual([
    ...['F0001G05', 'F0001M02', 'F0001P02', 'F00010001', 'F0001Z01'],
    undefined,
  ]);

  // The code is taken inside the transaction that fails, so F00070004 is free again afterwards.
  const refused = () =>
    store.together(() => {
      nextSubCode(store, 'F0007', '6');
      throw new Error('refused');
    });
  expect(refused).toThrow('refused');
  expect(nextSubCode(store, 'F0007', '6')).toBe('F00070004');

  // The counter stood at G05, but a document already bears G06, so the next code is G07.
  store.put('contract_accessory_info', { content: { formData: { accessoryCode: 'F0001G06' } } });
  expect(nextSubCode(store, 'F0001', '1')).toBe('F0001G07');
  await stop();
});

test('a drawdown that is approved becomes a contract below its agreement', async () => {
  const { store, stop } = await startBackend();
  const approve = (factorUniqueId: string) => {
    const record = store.find('flow_business_record', 'process4') as Stored;
    settleDrawdown({ outcome: 'approved', context: { factorUniqueId }, store, record, now: new Date() });
    return store.find('contract_main_info', factorUniqueId)?.content.formData;
  };
  expect(approve('contract4b')).toMatchObject({ ContractCode: 'F00080016', factorProtocolId: 'master7b' });
  expect(approve('contract3b')).toMatchObject({ singleFactorProtocolCode: 'S00030001', factorProtocolCode: 'S0003' });
  // Approving the same drawdown again keeps its code instead of counting on to S00030002.
  expect(approve('contract3b')?.ContractCode).toBe('S00030001');

  const agreement = store.find('contract_factor_main_info_res', 'master7') as Stored;
  // Only agreements with state '1' count, so none is left for this seller.
  store.releases.put('contract_factor_main_info_res', withFields(agreement, { state: '0' }));
  expect(agreementFor(store, { businessType: '1', sellerId: 'cust1007' })).toBeUndefined();
  await stop();
});
