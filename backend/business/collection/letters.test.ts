/*
 * Runs the processes for letters and for transfers against a started backend and checks what
 * applicants and deciders get to see. The tests share one store, so what one changes is there for
 * the next. The last one has a receipt of `cust1003` verified, after which that customer owes
 * nothing late; the tests that count this customer's days late therefore have to come before it.
 */
import { verify } from '@backend/business/receipts/flows';
import { itemsOf as paidBy } from '@backend/business/receipts/items';
import { findUser, signedIn } from '@backend/server/access';
import { need } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { describeItem } from '@backend/workflow/describe';
import { openAnew, start } from '@backend/workflow/engine';
import { isOpen, itemsOf } from '@backend/workflow/records';
import { returnTargets, sendBack } from '@backend/workflow/returns';
import { type Several, severalOf } from '@backend/workflow/several';
import { actingAs, agree } from '@backend/workflow/testing';
import dayjs from 'dayjs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { LETTERS } from './letters';
import { TRANSFERS } from './transfers';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

// A change of address passes with 200, because only id, name and role of the recipients are
// compared. A recipient who is added is refused with 422.
test('what a customer owes is told to nobody but whoever owes or secures it', async () => {
  const { store } = backend;
  const user = findUser(store, 'xulin');
  if (!user) throw new Error('there is no collector');
  const acting = { store, user: signedIn(store, user, ''), now: new Date() };
  // One customer gives one letter, so the first step and the first letter are enough.
  const [step] = start(acting, 'JoxWaive', { custIdList: 'cust1005' });
  const [letter] = severalOf(store, LETTERS, step?.processId);
  const { info = [], ...about } = letter?.content.formData ?? {};
  const change = async (recipients: object[]) => {
    const request = `PUT /api/contract/document?collectionName=${LETTERS.collection}&id=${letter?.id}`;
    // The rest of the form is sent back as it was, so the answer depends on the recipients alone.
    return (await backend.ask('xulin', request, { formData: { ...about, info: recipients } })).status;
  };
  const moved = info.map((one) => ({ ...one, address: '南京市玄武区中山路1号', Select: true }));
  const stranger = { custId2: 'cust1001', custName2: '江宁安和医院有限公司', role: '2', Select: true };
  expect([await change(moved), await change([...info, stranger])]).toEqual([200, 422]);
});

// Each row names the process, its papers, the field that counts the days late and the user who
// decides after the applicant.
test.each<[string, Several, string, string]>([
  ['JoxWaive', LETTERS, 'overduedays', 'zhaolei'],
  ['caseTransfer', TRANSFERS, 'maxArrear', 'hejun'],
])(
  '%s: whoever applies sees the figures of the day, and others those that were handed on',
  (key, papers, field, other) => {
    const { store } = backend;
    // Moves the clock instead of the data: the same store is read as if some days had passed.
    const on = (user: string, days: number) => actingAs(store, user, dayjs().add(days, 'day').toDate());
    const given = { custIdList: 'cust1003', custEntity: 'cust1003-1-1-20270101' };
    const [first] = start(on('xulin', 0), key, given);
    // Reads the stored paper and not the screen, so it shows whether opening has written new
    // figures.
    const daysLate = () => Number(severalOf(store, papers, first?.processId)[0]?.content.formData[field]);
    const begun = daysLate();
    const opened = (user: string, days: number, id = '') => {
      // Opening comes first, since it is what may bring the figures up to date; then the days are
      // read.
      const item = openAnew(on(user, days), id);
      return [item, daysLate() - begun] as const;
    };
    expect(opened('xulin', 2, first?.id)[1]).toBe(2);
    // The applicant hands on at day 2. The decider opens at day 5 and still finds 2, the figure
    // that was handed on.
    const [decides, seen] = opened(other, 5, agree(on('xulin', 2), String(first?.processId))?.id);
    expect(seen).toBe(2);
    const to = String(returnTargets(on(other, 5), decides)[0]?.id);
    sendBack(on(other, 5), decides, { to, advice: '' });
    // Sending back makes a new item, which has to be looked up before the applicant can open it.
    const again = itemsOf(store, decides.processId).find(isOpen);
    // Back with the applicant, the figures follow the day again: 9 and no longer 2.
    expect(opened('xulin', 9, again?.id)[1]).toBe(9);
  },
);

test('whoever decides on a letter reads that the customer has paid since', () => {
  const { store } = backend;
  const [begun] = start(actingAs(store, 'xulin'), 'JoxWaive', { custIdList: 'cust1003' });
  const step = need(agree(actingAs(store, 'xulin'), need(begun).processId));
  // A function, because the remarks have to be worked out anew after the payment.
  const remarks = () => describeItem(actingAs(store, 'zhaolei'), step, true).remarks;
  expect(remarks()).toEqual([]);
  // Its receipt was claimed before.
  verify(store, 'inflow3term1', paidBy(store, 'inflow3term1'), { now: new Date(), by: 'user-wangqiang' });
  // A remark is a pair of Chinese and English. It gives the amount now, 0.00, and the one applied
  // for, 21,675.60.
  expect(remarks()).toEqual([[expect.stringMatching(/现为0.00，申请时为21,675.60/), expect.anything()]]);
});
