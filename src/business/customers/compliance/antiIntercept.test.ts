/*
 * Runs `checkAntiIntercept` against the test server, with a mock in place of the warning notice.
 * The tests tell its answers apart: `false` with a warning, `false` in silence for a process that
 * isn't listed, and `undefined` when a listed process was checked and nothing was found.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import { installNotices, type Notices } from '@/core/notices';
import { startServer } from '@/testing';
import { checkAntiIntercept } from './antiIntercept';

const server = startServer({ user: 'zhangwei' });
const warning = vi.fn();
const check = (customer: string, process = 'projectApproval:projectApproval') => checkAntiIntercept(customer, process);

beforeEach(() => {
  // One mock serves the whole file; without this, calls from earlier tests would be counted too.
  warning.mockClear();
  installNotices({ message: { warning } } as unknown as Notices);
});

test.each([
  ['cust1011', '该客户为黑名单客户，请确认仍进行该业务操作'],
  ['cust1005', '该客户为较高风险客户，请确认仍进行该业务操作'],
  ['cust1006', '该客户为可疑交易，请确认仍进行该业务操作'],
])('%s: %s', async (customer, text) => {
  expect(await check(customer)).toBe(false);
  expect(warning.mock.calls).toEqual([[text]]);
  // This process isn't among the checked ones, so `false` comes back without a second warning.
  expect(await check(customer, 'marginReturn:marginReturn')).toBe(false);
  expect(warning).toHaveBeenCalledOnce();
});

test('nothing is said of others, such as those whose code is as empty as that of an entry, or which lapsed', async () => {
  const { store } = server.backend;
  const list = (id: string, formData: FormValues) => store.put('black_customer', { id, content: { formData } });
  list('nameless', { blackStatus: 'in', unifiedCreditCode: '' });
  // Only the last entry for a credit code counts. So cust1011, warned about above, passes once
  // this later `out` entry is stored.
  list('lapsed', { blackStatus: 'out', unifiedCreditCode: '91110105MA5T8J2G10' });
  store.put('customer_basic_info_res', { id: 'new', uniqueId: 'new', content: { formData: { licenseNum: '' } } });
  for (const customer of ['cust1001', 'cust1011', 'new', 'unknown']) expect(await check(customer)).toBeUndefined();
  expect(warning).not.toHaveBeenCalled();
});

test('a check that could not be made is not passed over in silence', async () => {
  // The first lookup finds nothing about cust1001, so the check goes on to this second one and
  // fails there.
  await server.backend.fail({ path: 'assess_form_info', status: 500 });
  expect(await check('cust1001')).toBe(false);
  expect(warning.mock.calls).toEqual([[expect.stringContaining('未能检查该客户的风险')]]);
  await server.backend.fail();
});
