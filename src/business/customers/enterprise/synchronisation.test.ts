/*
 * Runs the synchronisation against the test server and reads back what is stored, released and
 * versioned. The first two tests check that a repeated or simultaneous run adds nothing, the third
 * that a failing answer removes nothing and is told. The last follows guarantees into the schedule
 * attached to the customer's list of documents. Most answers come from the server's backend; only
 * the shareholders' operation is replaced for a few calls.
 */
import { expect, test, vi } from 'vitest';
import { type BusinessDocument, strict } from '@/core/documents';
import { installNotices, type Notices } from '@/core/notices';
import { startServer } from '@/testing';
import { enterpriseDataApi } from './client';
import { syncEnterpriseInfo, syncGuarantees, syncShareholder } from './synchronisation';
import { guaranteeConfig, shareholderConfig } from './tables';

const server = startServer();
const message = { loading: vi.fn(), success: vi.fn(), error: vi.fn(), destroy: vi.fn() };
// `syncEnterpriseInfo` takes its toasts from the installed notices, not from an argument, so they
// have to be in place before the first run.
installNotices({ message } as unknown as Notices);
const LATE = { id: 'cust1005', name: '南京远途冷链物流有限公司' };

type Row = BusinessDocument<Record<string, unknown>>;
const records = (collectionName: string, customerUniqueId = LATE.id) =>
  strict.getDocuments<Row>({ collectionName, serviceName: 'customer', condition: { customerUniqueId } });
const versions = () =>
  strict.getDocuments({
    collectionName: 'customer_basic_info_version',
    serviceName: 'customer',
    condition: { uniqueId: LATE.id },
  });

test('a run takes everything over and releases it; a second one adds nothing and makes no version', async () => {
  const [managers, shareholders, events] = [
    'customer_manage_info',
    'customer_shareholder_info',
    'customer_majorInfo_info',
  ] as const;
  // Read before the run, to show below that the shareholder named by the service keeps the record
  // it had.
  const [before] = await records(shareholders);
  await syncEnterpriseInfo(LATE.id, LATE.name);

  // Who was entered with an identity number stays, others only if the service names them.
  const named = (await records(managers)).map(({ content: { formData } }) => [formData.name, formData.executCategory]);
  expect(named).toEqual([
    ['孟强', ['02', '01']],
    ['华敏', ['04']],
  ]);
  // The collections ending in `_res` hold what is released, so this also shows that the release
  // followed the storing.
  const [holder] = await records(`${shareholders}_res`);
  expect(holder).toMatchObject({
    id: before?.id,
    status: 'RELEASE',
    content: { formData: { shareholdingRatio: 100 } },
  });
  const released = await records(`${events}_res`);
  expect(released.map(({ content }) => content.formData.majorEvent).sort()).toEqual(['3', '5']);
  const [event] = await strict.historyByExample({
    collectionName: events,
    serviceName: 'customer',
    condition: { customerId: LATE.id },
  });
  expect(event).toMatchObject({ uniqueId: released[0]?.uniqueId, version: 1 });

  const count = (await versions()).length;
  await syncEnterpriseInfo(LATE.id, LATE.name);
  // The second merge leaves every content equal to its copy from before. `change` then has no
  // steps and returns before it releases, and so no version is made.
  expect(await versions()).toHaveLength(count);
  expect(await records(events)).toHaveLength(2);
});

test('two runs at the same moment add nothing twice', async () => {
  // The service is asked by name, so this customer gets the answers for `LATE.name`, stored under
  // an id of its own.
  const customer = 'cust1009';
  const lists = ['customer_manage_info', 'customer_shareholder_info', 'customer_majorInfo_info'];
  const count = () => Promise.all(lists.map(async (list) => (await records(list, customer)).length));
  // Both runs may read the lists before either has stored anything. Ids made from the owner and
  // the distinct fields let the second upsert meet the first one's records.
  await Promise.all([1, 2].map(() => syncEnterpriseInfo(customer, LATE.name)));
  expect(await count()).toEqual([2, 1, 2]);
});

test('a refusal, no answer and an empty list leave everything as it is, and the first two are told', async () => {
  const before = await records('customer_shareholder_info');
  // Called directly, because `syncEnterpriseInfo` would catch the error and turn it into a toast.
  const sync = () => syncShareholder(LATE.id, LATE.name, shareholderConfig(LATE));
  const ask = vi.spyOn(enterpriseDataApi, 'shareholders');
  // Code 0 without `items` counts as an empty list: 0 is returned, and `takeOver` stops before it
  // could remove anybody.
  ask.mockResolvedValueOnce({ response: { error_code: 0, result: {} } });
  expect(await sync()).toBe(0);
  // Any code but 0 throws, with the service's reason in the message.
  ask.mockResolvedValueOnce({ response: { error_code: 300001, reason: '余额不足' } });
  await expect(sync()).rejects.toThrow('余额不足');
  ask.mockResolvedValueOnce(undefined);
  await expect(sync()).rejects.toThrow();
  expect(await records('customer_shareholder_info')).toEqual(before);

  // Both operations have to fail, since the staff are asked when the senior managers can't be had.
  await server.backend.fail({ path: 'enterpriseInfo/seniorExecutive|enterpriseInfo/staff', status: 503 });
  await syncEnterpriseInfo(LATE.id, LATE.name);
  await server.backend.fail();
  // The shareholders' failures above were thrown to the caller and made no toast. In the full run
  // only the managers' step fails, and the steps after it still have their turn.
  expect(message.error.mock.calls.map(([{ key }]) => key)).toEqual(['syncSenior']);
});

test('guarantees stand in the schedule of the newest list of documents, which a customer gets if it has none', async () => {
  const group = { id: 'cust1008', name: '南京安和医疗集团有限公司' };
  const sync = () => syncGuarantees(group.id, group.name, guaranteeConfig());
  const released = (collectionName: string) =>
    strict.getReleasedDocuments<Row>({ collectionName, serviceName: 'customer', condition: { custId: group.id } });
  // Two runs at once and then a third: neither a second list of documents nor a second schedule
  // may come of it.
  await Promise.all([sync(), sync()]);
  await sync();
  const [list, otherList] = await released('documentList_list_info');
  expect(otherList).toBeUndefined();
  expect(list?.content.formData).toMatchObject({ applyId: 'noFlow', custEnglishName: 'Nanjing Anhe Medical Group' });
  const [schedule, other] = await released('document_attached');
  expect(other).toBeUndefined();
  // An array has to match in length too, so the three runs left a single guarantee, although each
  // mapping makes a fresh row id.
  expect(schedule?.content.formData).toMatchObject({
    documentId: list?.uniqueId,
    ExternalGuarantee_list: [{ guaranteedName: '江宁安和医院有限公司', guaranteeAmount: 1200 }],
  });
});
