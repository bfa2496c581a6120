/*
 * Runs the number generators of beforeCreate against a made-up form and made-up services, without
 * a server. The function around builds both from a World, and numberOf looks a generator up by
 * name and reads the number that it puts into the field "no". Serials begin at 007 in each fresh
 * surrounding, so the expected numbers can be worked out by hand. The later tests look at the
 * address that is asked, at manual invoices, and at a second try with the same call.
 */
import { expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import type { GeneratorCall, PluginServices } from '@/engine/rules/pluginContract';
import { beforeCreate } from './numbers';

const PLAIN = '/api/param/serialNumber?moduleCode=x&pattern=000';

/**
 * A case names only what differs from the defaults in around.
 */
interface World {
  /** What the form shows. */
  form?: FormValues;
  parent?: FormValues;
  refData?: FormValues;
  today?: string;
  /** Numbers that other documents have. */
  taken?: string[];
  params?: object;
}

function around({ form = {}, parent, refData = {}, today = '2024-03-05', taken = [], params }: World) {
  // The count is raised before it is given out, so the first serial is "007" and the next "008".
  let count = 6;
  const serial = vi.fn(async (_url: string) => {
    count += 1;
    return String(count).padStart(3, '0');
  });
  const services = {
    serial,
    // Noon in local time keeps the formatted day equal to today in whichever time zone the tests
    // run.
    now: () => new Date(`${today}T12:00:00`),
    businessDate: () => today,
    currentGroup: async () => ({ code: 'D1' }),
    strict: {
      // A number in taken belongs to another document, whatever collection is searched.
      getDocuments: async ({ condition }: { condition: FormValues }) =>
        taken.includes(String(condition.no)) ? [{ id: 'other' }] : [],
      getDocumentsBySqlCodeAndNotPage: async () => [{ currentDate: today }],
    },
  } as unknown as PluginServices;
  // The document gets a copy of the form, while the state holds the form itself.
  const call = {
    data: { formData: { ...form } },
    params: { fieldName: 'no', url: PLAIN, ...params },
    context: { parentFormData: parent },
    state: { currentFormData: form, refData },
    drawn: new Map(),
  } as unknown as GeneratorCall;
  return { services, call, serial };
}

async function numberOf(name: string, world: World): Promise<unknown> {
  const { call, services } = around(world);
  return (await beforeCreate[name]?.(call, services))?.formData.no;
}

const parts = { prefix: 'P', beforeNum: 'B', suffix: 'S' };
/**
 * The "$" makes both texts come from fields: "A" and "K" in place of "P" and "B".
 */
const fromFields = { ...parts, prefix: '$area', beforeNum: '$kind' };
const fields = { area: 'A', kind: 'K' };
const template = "'T'+day+serial";

// The "up" row shows the parent's record going before the form; the row with an empty
// DirectContract shows that a record without the field still wins. Fiscal years turn in November
// for labels, 2024-11-01 giving 2025, and in October for documents and processes. In the last row
// F000 to F029 are taken, so the ten tries F007 to F016 all meet a taken number and the tenth is
// the result.
test.each<[string, World, unknown]>([
  ['autoGenerate', { params: parts }, 'PB007S'],
  ['autoGenerate', { params: { prefix: 'P' }, form: { no: 'typed' } }, 'typed'],
  ['autoGenerate', { params: parts, form: { no: 'typed' } }, 'PB007S'],
  ['autoGenerate', { params: { prefix: '$area' }, form: fields, parent: { area: 'up' } }, 'up007'],
  ['autoGenerate', { params: { prefix: '$area' }, form: fields, refData: { DirectContract: {} } }, '007'],
  ['generateCustomerNo', { params: parts }, 'P007S'],
  ['generateCustomerNo', { params: fromFields, form: fields }, 'AS007'],
  ['generateLoanNum', { params: fromFields, form: fields }, 'A-K-007S'],
  ['generateLoanNum', { params: { ...parts, prefix: '$area' }, form: fields }, 'A007S'],
  ['generateLoanNum', { params: parts }, 'PB007S'],
  ['generateArchiveNum', { params: parts }, 'P20240305007S'],
  ['generateArchiveNum', { params: fromFields, form: fields }, 'AS20240305007'],
  ['autoConferNum', { params: parts }, '202403007S'],
  ['autoConferNum', {}, '007'],
  ['contractCode', { params: parts }, 'P007'],
  ['LabelNumber', { form: { segment: '3' }, today: '2024-10-31' }, 'CO2024007'],
  ['LabelNumber', { form: { segment: '9' }, params: parts, today: '2024-11-01' }, 'P2025007'],
  ['repaymentNumber', { form: { segments: '1' } }, 'HESCH007'],
  ['repaymentNumber', { form: { segment: '0', segments: '1' } }, 'INSCH007'],
  ['generateOnhireNum', { params: fromFields, form: fields }, 'AKS'],
  ['generateWithTemplate', { params: { template } }, 'T240305007'],
  ['generateWithTemplate', { params: { template }, form: { no: 'typed' } }, 'typed'],
  ['generateWithTemplate', { params: { template }, form: { no: '' } }, 'T240305007'],
  ['generateWithTemplate', { params: { template: '`${year}/${currentGroup.data.code}-${serial}`' } }, '2024/D1-007'],
  ['generateWithTemplate', { params: { template: 'nobody + serial' } }, undefined],
  [
    'generateDocumentNo',
    { params: { template: 'year + "-" + NewMonth + "-" + month' }, form: { postingDate: '2024-10-01' } },
    '2025-10-10',
  ],
  ['processNum', { params: { template: 'year+serial' }, today: '2024-12-01' }, '25007'],
  ['processNum', { params: { template: 'year+serial' }, today: '2024-09-30' }, '24007'],
  ['manufacturer/manufacturerPlanCode', { params: { template: 'departmentId+month+serial' } }, 'D103007'],
  ['generateFinancingCustNo', { params: { template: "'F'+serial" }, taken: ['F007', 'F008'] }, 'F009'],
  [
    'generateWithTemplateAndCheckExist',
    {
      params: { template: "'F'+serial" },
      taken: Array.from({ length: 30 }, (_, at) => `F${String(at).padStart(3, '0')}`),
    },
    'F016',
  ],
])('%s of %j is %s', async (name, world, number) => expect(await numberOf(name, world)).toBe(number));

test('each counter has its own address, in which a value stays a value', async () => {
  const asked = async (name: string, world: World) => {
    const { call, services, serial } = around(world);
    await beforeCreate[name]?.(call, services);
    return serial.mock.lastCall?.[0];
  };
  // The encoded part must come through as it stands; only the prefix is filled in.
  const url = '`/api/param/serialNumber?moduleCode=${prefix}%24%7Byyyy%7D&pattern=000`';
  // The "&" of the value is encoded, or it would begin another parameter of the address.
  expect(await asked('autoGenerate', { params: { url, prefix: '$area' }, form: { area: 'a&b' } })).toBe(
    '/api/param/serialNumber?moduleCode=a%26b%24%7Byyyy%7D&pattern=000',
  );
  // The contract's id replaces the configured address, because the prefix comes from a field.
  expect(await asked('subContract', { params: { prefix: '$area' }, form: { area: 'A', contractId: 'c1' } })).toBe(
    '/api/param/serialNumber?moduleCode=c1&pattern=00',
  );
  expect(await asked('financingContractCode', { params: { codeFieldName: 'kind' }, form: { kind: 'K' } })).toBe(
    '/api/param/serialNumber?moduleCode=zlzjK%24%7Byyyy%7D&pattern=000',
  );
});

test('invoices and receipts are numbered apart, and once', async () => {
  const made = async (form: FormValues) => {
    const { call, services } = around({ form });
    return (await beforeCreate.autoGenerateManualInvoice?.(call, services))?.formData;
  };
  // Whole forms are compared, so a number in the wrong field would fail too.
  expect(await made({ makeInvoiceType: '00' })).toEqual({ makeInvoiceType: '00', invoiceNo: '1007' });
  expect(await made({ makeInvoiceType: '01' })).toEqual({ makeInvoiceType: '01', receiptNo: '1007' });
  expect(await made({ makeInvoiceType: '01', receiptNo: '5' })).toEqual({ makeInvoiceType: '01', receiptNo: '5' });
});

test('after a refused save the next try has the same number; without a serial there is none', async () => {
  // Both tries share this call and with it the map of drawn serials.
  const { call, services, serial } = around({ params: { template } });
  const next = async () => (await beforeCreate.generateWithTemplate?.(call, services))?.formData.no;
  expect([await next(), await next()]).toEqual(['T240305007', 'T240305007']);
  expect(serial).toHaveBeenCalledOnce();
  // Without this the remembered serial would be used and the refusal below never reached.
  call.drawn?.clear();
  serial.mockRejectedValueOnce(new Error('编号生成失败,请联系管理员！'));
  await expect(next()).rejects.toThrow('编号生成失败');
});
