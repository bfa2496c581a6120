/*
 * Tests the take-over of a prospect's visits, the import of a workbook and the visitor named in
 * the sales log. The first two run against a test server whose requests can be made to fail, and
 * read back what it has stored. Questions to the user are answered by a mocked `confirm` that
 * calls `onOk` or `onCancel`. Prospect `business1` has three visits, and the two take-over tests
 * copy them to different customers, so that neither finds the copies of the other.
 */
import exceljs from 'exceljs';
import { expect, test, vi } from 'vitest';
import { strict } from '@/core/documents';
import { installNotices, type Notices } from '@/core/notices';
import { startServer } from '@/testing';
import { withFirstVisitor } from './salesLog';
import { offerLeftVisits, takeOverVisits } from './takeOver';

const server = startServer({ user: 'zhangwei' });

const visitsOf = async (customerUniqueId: string) => {
  const place = { collectionName: 'customer_visitRecord_info', serviceName: 'customer' };
  const visits = await strict.getDocuments({ ...place, condition: { customerUniqueId } });
  return visits.map(({ content }) => content.formData);
};

test('a take-over that breaks off goes on where it was, and copies nothing twice', async () => {
  const confirm = vi.fn(({ onOk }: { onOk: () => void }) => onOk());
  installNotices({ modal: { confirm } } as unknown as Notices);
  // The first copy arrives, but nobody hears of it.
  const write = { method: 'POST', path: '/api/customer/document[?]', drop: true, after: true, times: 1 };
  await server.backend.fail(write);
  const [id, commitId] = ['customer1', 'commit1'];
  await takeOverVisits({ id, uniqueId: id, commitId }, 'business1');
  await server.backend.fail();

  // One question means one break: the second round finds the first copy by its `businessVisitId`
  // and adds only the other two.
  expect(confirm).toHaveBeenCalledOnce();
  const visits = await visitsOf(id);
  expect(visits.map(({ visitMethod }) => visitMethod)).toEqual(['1', '0', '1']);
  expect(visits[0]).toMatchObject({ customerId: id, customerUniqueId: id, customerCommitId: commitId });
});

test('what an interrupted take-over has left behind is offered again', async () => {
  const answers = ['onCancel', 'onOk'];
  // Each question uses up one answer: the first is declined, which ends the take-over, and the
  // second is accepted.
  const confirm = vi.fn((question: Record<string, () => void>) => question[answers.shift() ?? '']?.());
  installNotices({ modal: { confirm } } as unknown as Notices);
  const customer = { id: 'customer2', uniqueId: 'customer2' };
  await server.backend.fail({ method: 'POST', path: '/api/customer/document[?]', status: 500 });
  await takeOverVisits(customer, 'business1');
  await server.backend.fail();
  expect(await visitsOf('customer2')).toEqual([]);
  expect(await offerLeftVisits(customer, 'business1')).toBe(true);
  expect(await visitsOf('customer2')).toHaveLength(3);
  // Nothing is left, so `false` comes without a question; both answers are used up by now.
  expect(await offerLeftVisits(customer, 'business1')).toBe(false);
});

const HEADINGS = ['拜访日期', 'Way', '拜访内容'];

test.each<[what: string, rows: unknown[][], code: number, stored: object[]]>([
  ['an unknown code', [HEADINGS, ['2026-03-01', '现场拜访', 'a'], ['2026-03-02', '电报', 'b']], 50001, []],
  ['a missing date', [HEADINGS, ['', '现场拜访', 'a']], 50001, []],
  ['no row', [HEADINGS], 50001, []],
  [
    'labels in both languages',
    [HEADINGS, [new Date('2026-03-01'), 'By telephone', 'a'], [], ['2026/3/2', '现场拜访', 'b']],
    200,
    [
      { visitDate: '2026-03-01', visitMethod: '0', visitContent: 'a', sell: 'user-zhangwei' },
      { visitDate: '2026-03-02', visitMethod: '1' },
    ],
  ],
])('a workbook with %s', async (_, rows, code, stored) => {
  const workbook = new exceljs.Workbook();
  const sheet = workbook.addWorksheet('visits');
  sheet.addRows(rows);
  // Somebody has formatted the column to its end.
  sheet.getCell('A1048576').numFmt = 'yyyy-mm-dd';
  const body = new FormData();
  body.set('customerId', 'cust1006');
  body.set('file', new Blob([await workbook.xlsx.writeBuffer()]), 'visits.xlsx');
  // Left out so that `fetch` sets the type itself, with the boundary that a multipart body needs.
  const { 'Content-Type': _type, ...headers } = await server.backend.signIn('zhangwei');
  const address = `${server.backend.url}/api/customer/visitRecords/import`;
  expect(await (await fetch(address, { method: 'POST', headers, body })).json()).toMatchObject({ code });
  await server.signIn();
  // The lengths must match too: where one row is refused, the good row before it isn't stored
  // either. In the last case the blank row is skipped and `2026/3/2` is stored as `2026-03-02`.
  expect(await visitsOf('cust1006')).toMatchObject(stored);
});

test('the sales log names the first visitor of a visit on site', () => {
  const visitorList = [{ visitor: '许文彬', visitorJob: '院长' }, { visitor: '姚静' }];
  // Gives the row a visitor to begin with, so that `own` in a result shows that the name was left
  // as it was.
  const logged = (formData: object) => withFirstVisitor([{ content: { formData: { visitor: 'own', ...formData } } }]);
  const visitor = (formData: object) => logged(formData)[0]?.content?.formData.visitor;
  expect(visitor({ visitMethod: '1', visitorList })).toBe('许文彬');
  expect(visitor({ visitMethod: '1', visitorList: [] })).toBe('own');
  expect(visitor({ visitMethod: '0', visitorList })).toBe('own');
});
