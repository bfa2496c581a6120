/*
 * Runs the functions of the lists of documents against the backend of `startServer`, through the
 * same `strict` calls as the pages make. A test brings its lists into being with `ensureList`,
 * puts files, choices or settings straight into the store, and then asks again to see what
 * changed. The table of cases needs no records, as `applies` and `isRequired` work on a row, a
 * category and flags alone. Tests that make lists use an application of their own, so that the
 * counts of one aren't disturbed by another.
 */
import { expect, test } from 'vitest';
import { forgetParams } from '@/admin/params/paramUtil';
import { strict } from '@/core/documents';
import { checklistOf } from '@/files/checklists/checklist';
import { startServer } from '@/testing';
import { checkCustomerDocumentListUpload, deleteCustomerDocumentList, ensureList } from './documentLists';
import { DOCUMENT_LISTS, SCHEDULES } from './records';
import { applies, isRequired } from './rules';

const server = startServer({ user: 'zhangwei' });

/**
 * Has to match the name in the rules to the letter, with its space and its unlike brackets, or a
 * review doesn't recognise the row.
 */
const LICENCE = '营业执照 （三证合一)';
const ASKED = { getconfFlag: '1' };

// A mark "1" makes a row required, and "2" beside it takes that back while the row still applies:
// `['1', '2']` gives true, false. Rows without marks count only in a review, and only when the
// flag for their very name is set, which is why the last row stays out.
test.each([
  [{ IND: ['1'] }, 'IND', ASKED, [true, true]],
  [{ IND: ['1'] }, 'IND', { getconfFlag: '0' }, [true, false]],
  [{ IND: ['1', '2'] }, 'IND', ASKED, [true, false]],
  [{ IND: ['2'] }, 'IND', ASKED, [true, false]],
  [{ IND: ['1'] }, '', ASKED, [false, false]],
  [{ dataName: LICENCE }, 'AnnualReview', { ...ASKED, uploadBusLinessRuleFlag: true }, [true, true]],
  [{ dataName: LICENCE }, 'IND', { ...ASKED, uploadBusLinessRuleFlag: true }, [false, false]],
  [{ dataName: '相关司法文件及说明' }, 'AnnualReview', ASKED, [false, false]],
])('whether %o applies to "%s" with %o, and is required: %j', (row, category, flags, expected) => {
  const document = { id: 'a', ...row };
  expect([applies(document, category, flags), isRequired(document, category, flags)]).toEqual(expected);
});

/**
 * With empty `values` there is nothing to bring up to date, so a list that exists comes back
 * without being written.
 */
const listFor = (custId: string, applyId: string) => ensureList({ custId, applyId, values: {} });
/**
 * The `fileId` is the id of the row that the file is for: `readPapers` groups files by it. It
 * serves as the id of the record as well, so a second upload for a row would take the same id.
 */
const upload = ({ fileId, ...formData }: { fileId: string; custId: string; applyId: string }) =>
  server.backend.store.put('webfs_file', { id: fileId, content: { formData: { ...formData, fileId } } });

test('a customer hands in what its kind asks for: each group is told of until its last file is there', async () => {
  const check = (getconfFlag: unknown = true) => checkCustomerDocumentListUpload('cust1002', 'applyX', getconfFlag);
  expect(await check()).toEqual(['没有保存资料清单，请保存']);
  // Two windows open the application at the same moment.
  const [list, same] = await Promise.all([listFor('cust1002', 'applyX'), listFor('cust1002', 'applyX')]);
  // The id is put together from customer and application, so both calls name the same record,
  // whichever of them made it.
  expect(same.uniqueId).toBe(list.uniqueId);
  // Without the flag no row is required, so a list with no files at all lacks nothing.
  expect(await check(false)).toEqual([]);
  expect(await check()).toHaveLength(3);

  // The category is given by hand here, while the check derives it from the customer's record. The
  // two have to agree, or the wrong rows get files and the financial group is still told of.
  const rows = list.content.formData.financialFile?.filter((row) => isRequired(row, 'TECBus', ASKED)) ?? [];
  // Each required row needs its file: a single one left out keeps the text of the whole group.
  for (const { id: fileId } of rows) upload({ fileId, custId: 'cust1002', applyId: 'applyX' });
  expect(await check()).toEqual(['请上传法律文件及公司基本信息相关文件', '请上传其他相关文件']);
});

test('a customer can be the first to open its own list, and reaches no other', async () => {
  await server.signIn('partner');
  expect((await listFor('cust1003', 'applyZ')).content.formData.financialFile).not.toEqual([]);
  expect(await checkCustomerDocumentListUpload('cust1003', 'applyZ', true)).toHaveLength(3);
  // `makeList` passes on errors other than a refusal, and after a refusal it fails with "missing"
  // if the list still can't be read. Either way the caller gets no list.
  await expect(listFor('cust1001', 'applyZ')).rejects.toThrow();
  await server.signIn();
});

test('lists of customers that left the application go with their schedules; a failed question removes none', async () => {
  const custIds = ['cust1003', 'cust1004'];
  const lists = await Promise.all(custIds.map((custId) => listFor(custId, 'applyY')));
  // `documentId` is what the removal looks for, and `applyId` is what `left` counts by, so a
  // schedule needs both.
  for (const { uniqueId: documentId } of lists) {
    await strict.createDocuments({
      ...SCHEDULES,
      documents: [{ content: { formData: { documentId, applyId: 'applyY' } } }],
    });
  }
  // The place in the array becomes the mark: cust1003 gets "0", which means that it hands in
  // documents and stays, and cust1004 gets "1" and has to go.
  const addCustomerChooseList = custIds.map((custId, at) => ({ custId, annualProvideInfo: String(at) }));
  const content = { formData: { applyId: 'applyY', addCustomerChooseList } };
  server.backend.store.put('limit_annual_choose', { content });
  const left = async () => {
    const condition = { applyId: 'applyY' };
    const found = [DOCUMENT_LISTS, SCHEDULES].map((place) => strict.getDocuments({ ...place, condition }));
    return (await Promise.all(found)).map(({ length }) => length);
  };
  // Taken for an empty answer, this failure would leave nobody staying, and both lists would be
  // removed. The participants are therefore asked first, and their failure ends the call.
  await server.backend.fail({ path: 'limit_annual_choose', status: 500 });
  await expect(deleteCustomerDocumentList('applyY')).rejects.toThrow();
  expect(await left()).toEqual([2, 2]);
  await server.backend.fail();
  await deleteCustomerDocumentList('applyY');
  expect(await left()).toEqual([1, 1]);
});

test('an approved application leaves its documents and schedule to everybody, one in approval does not', async () => {
  // Asks for released records only, where `left` above counts those still being worked on too.
  const released = (applyId: string) =>
    Promise.all(
      [DOCUMENT_LISTS, SCHEDULES].map((place) => strict.getReleasedDocuments({ ...place, condition: { applyId } })),
    );
  expect((await released('apply1')).map(({ length }) => length)).toEqual([1, 1]);
  expect((await released('apply7')).flat()).toEqual([]);
});

test('a kind in the files of customers is hidden where its settings say so; broken settings hide nothing', async () => {
  const { store } = server.backend;
  const type = store.all('pm_param').find(({ content }) => content.formData.typeName === 'documentListCategoryCust');
  // Works on a clone, so the record found above keeps its own description, and stores it under the
  // same id. Params read before are then forgotten, so that `checklistOf` meets the new text.
  const describe = (description: string) => {
    const formData = structuredClone(type?.content.formData ?? {}) as {
      items: { name: string; description?: string }[];
    };
    const licence = formData.items.find(({ name }) => name === 'licence');
    Object.assign(licence ?? {}, { description });
    store.put('pm_param', { ...type, id: type?.id ?? '', content: { formData } });
    forgetParams();
  };
  const licence = async () => {
    const context = { props: { custFileReadOnly: true } };
    const list = await checklistOf({ code: 'documentListCategoryCust', owner: 'cust1002', context }, false);
    return list.find(({ name }) => name === '营业执照');
  };
  // The parts are divided by "|": the middle one makes the kind required, and the last holds JSON
  // whose `$props` name is looked up in the context, where it is true.
  describe('other:other&必填,必填|{"isHide":"$props.custFileReadOnly"}');
  expect(await licence()).toMatchObject({ isRequired: true, isHidden: true });
  // The JSON breaks off in the middle. Only the hiding is lost by that: the part before it still
  // makes the kind required.
  describe('必填|{"isHide":"$props.cust');
  expect(await licence()).toMatchObject({ isRequired: true, isHidden: false });
});
