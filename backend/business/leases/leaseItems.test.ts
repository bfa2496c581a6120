/*
 * Checks the import and export of leased items against a running test backend. It builds workbooks
 * in memory, sends them through the real routes and then looks into the store for what was kept.
 * One backend serves the whole file, and the steps of the test build on each other, so their order
 * matters.
 */
import { startBackend, type TestBackend } from '@backend/testing';
import { Workbook } from 'exceljs';
import { afterAll, beforeAll, expect, test } from 'vitest';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const itemsOf = (leasePackageId: string) =>
  backend.store.all('assets_lease_item').filter(({ content }) => content.formData.leasePackageId === leasePackageId);

/**
 * The first row holds the headings, so a call without `rows` sends a workbook that has headings
 * and nothing else.
 */
function bring(leasePackageId: string, ...rows: unknown[][]) {
  const book = new Workbook();
  book.addWorksheet('清单').addRows([['名称', '型号', '序列号', '数量', '单价'], ...rows]);
  return send(leasePackageId, book);
}

async function send(leasePackageId: string, book: Workbook): Promise<{ code: number; message?: string }> {
  const body = new FormData();
  body.set('file', new File([await book.xlsx.writeBuffer()], '清单.xlsx'));
  return (await backend.ask('zhangwei', `POST /api/imexport/import?leasePackageId=${leasePackageId}`, body)).json();
}

test('items come in a workbook as a whole or not at all, and only where nobody has decided yet', async () => {
  const { store } = backend;
  const project = { projectUniqueId: 'ownProject' };
  // Writes straight to the store, which gives the test a project, lease and package of its own,
  // apart from those of the story.
  const put = (collection: string, id: string, formData: object) =>
    store.put(collection, { id, uniqueId: id, status: 'NEW', content: { formData: { ...formData } } }, 'user-zhangwei');
  put('project_basic_info', 'ownProject', { custId: 'cust1001' });
  put('assets_lease_info', 'ownLease', project);
  put('assets_lease_itempackage', 'ownPackage', { ...project, leaseId: 'ownLease' });

  const bed = (serialNo: string, count: number) => ['康复床', 'HK-R1', serialNo, count, 1999.99];
  // Headings take row 1 of the sheet, so the second item stands in row 3, the row that the
  // messages name.
  for (const [rows, fault] of [
    [[bed('A1', 3), bed('A2', 1.5)], '第3行的数量有误'],
    [[bed('A1', 3), bed('A1', 1)], '第3行的序列号“A1”重复'],
    [[], '清单中没有租赁物'],
  ] as const) {
    expect((await bring('ownPackage', ...rows)).message).toContain(fault);
  }
  // In two of the faulty workbooks the first row was right; none of it may have been kept.
  expect(itemsOf('ownPackage')).toEqual([]);
  // The net worth is worked out by the import: 3 × 1999.99 = 5999.97. Project and lease come from
  // the package, as the sheet has no columns for them.
  expect(await bring('ownPackage', bed('A1', 3))).toMatchObject({ code: 200 });
  expect(itemsOf('ownPackage').map(({ content }) => content.formData)).toMatchObject([
    { ...project, leaseId: 'ownLease', netWorth: 5999.97 },
  ]);

  // What comes back changed is the same item, a new row another one, and a row that is gone leaves its item there.
  await bring('ownPackage', bed('A2', 1));
  const [first, second] = itemsOf('ownPackage');
  const sheets = await backend.ask('zhangwei', 'POST /api/imexport/export?leasePackageId=ownPackage');
  const book = await new Workbook().xlsx.load(await sheets.arrayBuffer());
  const sheet = book.worksheets[0];
  // In exceljs the values of a row begin at index 1, so `indexOf` gives the column number as
  // `getCell` expects it.
  const headings = sheet?.getRow(1).values as unknown[];
  const write = (row: number, heading: string, value: unknown) =>
    Object.assign(sheet?.getRow(row).getCell(headings.indexOf(heading)) ?? {}, { value });
  write(2, '数量', 5);
  // Row 3 held the second item. An empty row takes its place, so what is written there next
  // carries no id and counts as new.
  sheet?.spliceRows(3, 1, []);
  for (const [heading, value] of Object.entries({ 名称: '康复床', 型号: 'HK-R1', 数量: 2, 单价: 1500 }))
    write(3, heading, value);
  expect(await send('ownPackage', book)).toMatchObject({ code: 200 });
  // The first item keeps its id with the new quantity, the second is untouched although its row is
  // gone, and the third has a fresh id.
  expect(itemsOf('ownPackage').map(({ id, content }) => [id, content.formData.count0])).toEqual([
    [first?.id, 5],
    [second?.id, 1],
    [expect.any(String), 2],
  ]);

  // Goes through the general update route instead of the workbook, to show that the rules for
  // items hold there as well.
  const move = async (leasePackageId: string) => {
    const request = 'PUT /api/assets/documents/updateFields?collectionName=assets_lease_item';
    const update = {
      searchFactors: [{ conditionKey: 'content.formData.serialNo', conditionValue: 'A1' }],
      fieldFactors: [{ fieldName: 'content.formData.leasePackageId', fieldValue: leasePackageId }],
    };
    return (await backend.ask('zhangwei', request, update)).ok;
  };
  put('assets_lease_itempackage', 'otherPackage', { ...project, leaseId: 'ownLease' });
  // The moves run one after the other: the first succeeds, the second is refused and must leave
  // the item in `otherPackage`.
  expect([await move('otherPackage'), await move('package8')]).toEqual([true, false]);
  expect(itemsOf('otherPackage')).toHaveLength(1);

  // One is approved and under contract, the other in the hands of the committee.
  for (const id of ['package1', 'package8']) {
    // Counted beforehand, so the check doesn't depend on how many items the story gives these
    // packages.
    const before = itemsOf(id).length;
    expect((await bring(id, bed('B1', 1))).code).not.toBe(200);
    expect(itemsOf(id)).toHaveLength(before);
  }
});
