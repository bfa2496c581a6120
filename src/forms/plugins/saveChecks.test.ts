/*
 * Runs the checks registered for the moment before a save, taken from the rule tables and not from
 * one module, against made-up documents and services. A check answers true to let the save go on
 * and false to stop it. Refusals are told through `say` and reminders through `message`, so the
 * two are counted apart. One record, or null, stands for whatever a check looks up on the server.
 */
import { expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import type { BeforeSaveCall, PluginServices, Rules } from '@/engine/rules/pluginContract';
import { tables } from '@/engine/rules/pluginTables';

/**
 * Read once while the module loads, so the tables must be filled by then. A missing hook answers
 * undefined, which fails both `toBe(true)` and `toBe(false)`.
 */
const hooks = Object.fromEntries(tables.get('beforeSave')?.entries() ?? []) as Rules['beforeSave'];

/** A server that answers every look-up with one record; files belong to the id "there". */
function services(record: FormValues | null, process = '') {
  const say = vi.fn();
  const message = { warning: vi.fn(), success: vi.fn() };
  const all = {
    message,
    say,
    strict: {
      // A lookup by id wraps the values as a document does, while the one by SQL code gives them
      // bare. Null stays null in both.
      getDocumentByUniqueId: async () => record && { content: { formData: record } },
      getDocumentBySqlCode: async () => record,
    },
    isUpload: async ({ fileId }: { fileId?: string }) => fileId === 'there',
    taskGuide: () => ({ getProcDefId: () => process }),
    // A fixed day keeps the date cases independent of the day on which they run.
    businessDate: () => '2024-06-10',
  };
  // The cast hides that only a few services exist here; a check that begins to use another one
  // needs it added above.
  return { all: all as unknown as PluginServices, message, say };
}

const DATE = { fieldName: 'day', errorMessage: 'late' };
const APPROVAL = 'projectApprovalFactor:projectApprovalFactor';
/**
 * The shares come to 50, one of them given as text. With a leasingAmount of 30, 100 − 50 + 30 is
 * just the total of 80 and passes; with 29 it is 79 and is refused.
 */
const LIMIT = { maxAmount: 100, shareCustomers: [{ borrowAmount: 30 }, { borrowAmount: '20' }], totalLimitAmount: 80 };
/**
 * 2 + 1 + 1 makes the 4 copies only if the register's copy counts; without it the sum is 3.
 */
const COPIES = { ContractNum: 4, ContractNumPartyA: 2, ContractNumPartyB: 1, ContractNumRegister: '1' };
const LOANS = { loanNums: ['l'], AdjDate: '2024-06-10' };

// A row without a last text expects the save to go on; a text is the exact refusal expected.
// Amounts may be numbers or text, so '100.10' equals 100.1. A plan date on the adjustment date
// passes and one a day later is refused. In the attachment cases a row with check '0' needs no
// file, while one with '1' does.
test.each<[hook: string, params: object, data: FormValues, record?: FormValues | null, said?: string]>([
  ['borrowSumLimit', {}, { ...LIMIT, leasingAmount: 30 }],
  ['borrowSumLimit', {}, { ...LIMIT, leasingAmount: 29 }, null, '保理额度总额大于限额!'],
  ['borrowSumLimit', {}, { ...LIMIT, maxAmount: '' }],
  ['checkSplit', {}, { totalLimitAmount: '100.10', totalLimitAmountNew: 100.1 }],
  [
    'checkSplit',
    {},
    { totalLimitAmount: 100, totalLimitAmountNew: 99 },
    null,
    '拆分后保理额度+拆分后短融额度不等于借调后额度总额!',
  ],
  ['ContractNumVerify', { isContractNumRegister: 'true', errorMessage: 'no' }, COPIES],
  ['ContractNumVerify', { isContractNumRegister: 'false', errorMessage: 'no' }, COPIES, null, 'no'],
  ['whetherCurrentUser', {}, { primaryMG: 'u', assistMG: 'u' }, null, '主办经理与协办经理不能相同！'],
  ['whetherCurrentUser', {}, {}],
  ['checkListLength', { fieldName: 'rows', errorMessage: 'empty' }, { rows: [] }, null, 'empty'],
  ['checkListLength', { fieldName: 'rows', errorMessage: 'empty' }, { rows: [{}] }],
  ['saveAgency', {}, { contractNumber: '' }],
  ['saveAgency', {}, { contractNumber: '1', fileUploadId: 'there' }],
  ['saveAgency', {}, { contractNumber: '1' }, null, '请上传附件!'],
  [
    'isUploadAcc',
    {},
    { riskConditionLists: [{ check: '0', id: 'x' }], riskConditionList: [{ check: '1', id: 'there' }] },
  ],
  ['isUploadAcc', {}, { riskConditionList: [{ check: '1', id: 'x' }] }, null, '请上传附件!'],
  ['payStatus', {}, LOANS, { payStatus: '1', planDate: '2024-06-10' }],
  [
    'payStatus',
    {},
    LOANS,
    { payStatus: '1', planDate: '2024-06-11' },
    '调整日期应大于等于已结清的最后一期还款日2024-06-11！',
  ],
  [
    'payStatus',
    {},
    LOANS,
    { payStatus: '2', loanNum: 'L1' },
    '所选放款中,放款编号为：L1 的放款存在部分已还，需要全额还款完成后才可进行合同调整操作！',
  ],
  ['payStatus', {}, LOANS, null],
  [
    'compromise',
    {},
    {
      waysOfResslution: '1',
      causeOfBankruptcy: 100,
      compromiseInfo: [{ compensationAmount: 59.9 }, { compensationAmount: '40.1' }],
    },
  ],
  [
    'compromise',
    {},
    { waysOfResslution: '4', causeOfBankruptcy: '100.00', compromiseInfo: [{ compensationAmount: 100 }] },
    null,
    '计划和解金额（元）之和与和解金额（元）不相等，请重新维护',
  ],
  ['compromise', {}, { waysOfResslution: '3' }, null, '转让价款支付计划表为空,请重新维护'],
  ['compromise', {}, { waysOfResslution: '2' }],
  ['bankruptSave', {}, { waysOfResolution: '2', settlementInfo: [] }, null, '请维护受偿金额支付表'],
])('%s with %j in %j, where the server has %j: %s', async (name, params, data, record = null, said) => {
  const { all, say } = services(record);
  // The same values stand in both places, as some hooks read `data` and others the form's state.
  const call = { data, params, props: {}, state: { currentFormData: data } } as unknown as BeforeSaveCall;
  expect(await hooks[name]?.(call, all)).toBe(!said);
  // The whole list of texts is compared, so a second message, or one beside an accepted save,
  // fails too.
  expect(say.mock.calls.map(([, text]) => text)).toEqual(said ? [said] : []);
});

// The day itself is still accepted. An earlier one is refused in the approval process, but not
// where the process is empty.
test.each([
  [APPROVAL, '2024-06-10', true],
  [APPROVAL, '2024-06-09', false],
  ['', '2024-06-09', true],
])('in the process "%s" the day %s is accepted: %s', async (process, day, isAccepted) => {
  const call = { data: { day }, params: DATE, props: {} } as unknown as BeforeSaveCall;
  expect(await hooks.dateCompare?.(call, services(null, process).all)).toBe(isAccepted);
});

// Just the first case is refused: business type 1, a factor type other than the main agreement's
// 1, and a main agreement to compare with. Each other row changes one of these.
test.each([
  [{ businessType: '1', factorType: '2' }, 'm', false],
  [{ businessType: '1', factorType: '1' }, 'm', true],
  [{ businessType: '0', factorType: '2' }, 'm', true],
  [{ businessType: '1', factorType: '2' }, undefined, true],
])('an agreement %j below the main agreement %s is accepted: %s', async (data, factorProtocolId, isAccepted) => {
  const call = { data, props: { refData: { factorProtocolId } } } as unknown as BeforeSaveCall;
  expect(await hooks.checkFactorType?.(call, services({ factorType: '1' }).all)).toBe(isAccepted);
});

test('reminders keep nobody from saving', async () => {
  const { all, message } = services(null);
  const currentFormData = { waysOfResolution: '1', isApplyExecute: '1', documentType: '2' };
  const call = { state: { currentFormData } } as unknown as BeforeSaveCall;
  expect([await hooks.bankruptSave?.(call, all), await hooks.savejudgment?.(call, all)]).toEqual([true, true]);
  // The counts are taken over both hooks together: one success and two warnings, while both saves
  // go on.
  expect([message.success, message.warning].map(({ mock }) => mock.calls.length)).toEqual([1, 2]);
});
