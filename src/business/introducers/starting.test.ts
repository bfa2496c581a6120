/*
 * Runs the start of an admission and the way back against a test server, with two customers of
 * different former states. The steps build on one another: a start that fails, one that succeeds,
 * a repeated one, and the restoring from the context that the process has stored.
 */
import { changeInPlace } from '@backend/store/versions';
import { expect, test } from 'vitest';
import type { FormValues } from '@/core/documents';
import { startServer } from '@/testing';
import { getCustomerInfoByCustId } from './facts';
import { start } from './starting';
import { restoreStates } from './states';

const server = startServer({ user: 'wutong' });
const IDS = ['cust1007', 'cust1004'];
const CHOSEN = { introducerCategory: '2', IATemplate: '2' };
const copies = ['customer_basic_info', 'customer_basic_info_res'];
/**
 * One row for each collection, with the states in the order of IDS.
 */
const statesOf = () =>
  copies.map((collection) =>
    IDS.map((id) => server.backend.store.find(collection, id)?.content.formData.introducerState),
  );

test('customers are being assessed once there is a process for them, and get their states back', async () => {
  // One customer has a former state and the other none, so both cases pass through the text of
  // states.
  changeInPlace(server.backend.store, 'customer_basic_info', 'cust1007', { introducerState: '3' });
  const customers = await getCustomerInfoByCustId(IDS);
  await server.backend.fail({ path: 'createflow', status: 500 });
  await expect(start(customers, CHOSEN)).rejects.toThrow();
  // The failed process came first in the steps, so no customer was marked.
  expect(statesOf()).toEqual([
    ['3', undefined],
    ['3', undefined],
  ]);

  await server.backend.fail();
  await start(customers, CHOSEN);
  expect(statesOf()).toEqual([
    ['1', '1'],
    ['1', '1'],
  ]);
  const records = server.backend.store.all('flow_business_record').map(({ content }): FormValues => content.formData);
  const context = records.find(({ custId }) => custId === IDS.join());
  // '3' and nothing, each with its comma, give '3,,'.
  expect(context).toMatchObject({ ...CHOSEN, IntroducerStates: '3,,' });

  // Another window still shows them as they were.
  await expect(start(customers, CHOSEN)).rejects.toThrow();

  await restoreStates(context ?? {});
  // The second customer comes back with an empty text, not with undefined: splitting '3,,' yields
  // '3' and then ''.
  expect(statesOf()).toEqual([
    ['3', ''],
    ['3', ''],
  ]);
});
