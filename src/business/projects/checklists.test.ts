/*
 * Takes two features through a test server: checklists whose required entries depend on the
 * process and its step, and the documents that the parties to a project hand in. Both tests build
 * up state as they go: a file put into the store or an entry that is added changes what the next
 * call reports. The order of the statements therefore matters, and each expectation holds only at
 * its place.
 */
import { expect, test } from 'vitest';
import { addEntry, type ChecklistOf, checklistOf, missingFile } from '@/files/checklists/checklist';
import { startServer } from '@/testing';
import { missingOf } from './dataList';
import { BY_COLLATERAL, partiesOf } from './parties';

const server = startServer({ user: 'zhangwei' });
const PROCESS = 'projectApprovalProcess:projectApprovalProcess';
/**
 * `more` is spread last, so a test can replace any of these, even by undefined, as `signing` does
 * with actiDefId.
 */
const at = (act: number, more: Partial<ChecklistOf> = {}): ChecklistOf => ({
  code: 'documentListCategory',
  owner: 'project2',
  procDefId: PROCESS,
  actiDefId: `projectApprovalProcess_Act${act}`,
  context: {},
  ...more,
});
/**
 * An entry has its file once a webfs_file record carries the entry's id as its flowID.
 */
const upload = (flowID: string) => server.backend.store.put('webfs_file', { content: { formData: { flowID } } });
const namesIn = async (list: ChecklistOf) =>
  (await checklistOf(list, false)).filter(({ isHidden }) => !isHidden).map(({ name }) => name);

test('a record has a checklist for each tree, which asks for what its step needs', async () => {
  expect(await namesIn(at(1))).toEqual(['采购合同', '可行性报告', '设备清单及报价']);
  // The second one neither shows the entries of the first, nor counts as begun.
  const signing = { code: 'partyAndPersonListCategory', actiDefId: undefined };
  expect(await namesIn(at(1, signing))).toContain('营业执照');
  expect(await namesIn(at(30))).toEqual(['采购合同', '验收单', '可行性报告', '设备清单及报价']);

  const audit = (await checklistOf(at(1))).find(({ name }) => name === '审计报告');
  expect(audit?.formats).toEqual(['xlsx', 'xls', 'pdf']);

  expect(await missingFile(at(1))).toBe('请上传业务资料, 合同下的采购合同');
  // The pattern leaves out 验收单, which only the later step asks for. So step 1 has all it needs
  // after this, while step 30 still waits for that one.
  for (const { id, name } of await checklistOf(at(1))) if (/采购合同|可行性/.test(name)) upload(id);
  expect([await missingFile(at(1)), await missingFile(at(30))]).toEqual([undefined, '请上传业务资料, 合同下的验收单']);

  // The approval of a lease project shows one tab, and waits for nothing.
  const plain = at(1, { owner: 'project6', procDefId: 'projectApproval:projectApproval' });
  expect([await namesIn(plain), await missingFile(plain)]).toEqual([['可行性报告', '设备清单及报价'], undefined]);
  const [{ category } = { category: { key: '' } }] = await checklistOf(plain);
  await addEntry(plain, category.key, '现场照片');
  expect(await namesIn(plain)).toEqual(['可行性报告', '设备清单及报价', '现场照片']);
});

test('whoever signs for a project or secures it hands in documents, and each missing one is named', async () => {
  const { store } = server.backend;
  const parties = () => partiesOf('project7', BY_COLLATERAL('project7'));
  const names = async () => (await parties()).map(({ name }) => name);
  const guarantors = ['担保人(南京安和医疗集团有限公司)', '担保人(沈国华)'];
  expect(await names()).toEqual(['承租人', '共同承租人(苏州安和妇儿医院有限公司)', ...guarantors]);
  const missing = async () => missingOf(await parties(), 'project7');

  const lists = { projectUniqueId: 'project7', dataList: [] as object[] };
  expect(await missing()).toBe('请填写客户"江宁安和医院有限公司"下的资料清单');
  // The stored record is kept, so that `count` can put it again with other form data.
  const list = store.put('project_DataList_Info', { content: { formData: { ...lists, custId: 'cust1001' } } });
  expect(await missing()).toBe('请上传客户"江宁安和医院有限公司"下的附件"营业执照"');
  // kindsIn joins the owner and the key of the kind to this flowID. Here `licence` is the key and
  // what stands before it the owner; with any other text the licence would still be reported as
  // missing.
  const file = { flowID: 'project7-cust1001-lesseeDataList-licence', catalogId: 'flowCatalog' };
  store.put('webfs_file', { content: { formData: file } });
  // dataList is still empty, so there is no row whose counts could be checked, and missingOf goes
  // on to the second party.
  const next = '请填写客户"苏州安和妇儿医院有限公司"下的资料清单';
  expect(await missing()).toBe(next);
  const count = (row: object) => {
    const formData = { ...lists, dataList: [{ code: 'licence', number: 1, ...row }], custId: 'cust1001' };
    store.put('project_DataList_Info', { ...list, content: { formData } });
  };
  // Without a page the row is unfinished: Number(undefined) is NaN, which isn't greater than 0.
  // The number 1 alone doesn't help, as both counts must be above 0.
  count({});
  expect(await missing()).toBe('请填写客户"江宁安和医院有限公司"下的附件"营业执照"的件数页数信息');
  count({ page: 2 });
  expect(await missing()).toBe(next);

  // What a guarantor has handed in under its number stays its own.
  store.put('project_DataList_Info', { content: { formData: { ...lists, custId: 'ZL001008' } } });
  // The two guarantors come last, so the second from the end is the first of them.
  expect((await parties()).at(-2)).toMatchObject({ id: 'ZL001008', name: guarantors[0] });
  // Somebody without a released record is a party all the same.
  const stranger = { projectUniqueId: 'project7', subOwnNum: 'ZL009999', subOwnName: '新担保人' };
  store.put('assets_collateral_info', { content: { formData: stranger } });
  expect(await names()).toContain('担保人(新担保人)');
});
