/*
 * Tests early settlement from the request to the changed schedule, on an example loan put back to
 * the day on which its twelfth rent falls due. storeOnThatDay builds a fresh store for each test
 * and returns begin and end, which stand in for the workflow engine. The first test compares an
 * approved settlement with the example that was closed the same way; the second moves the end day
 * and books payments to provoke each objection. Steps within a test build on each other, so their
 * order matters.
 */
import { scheduleOfLoan } from '@backend/business/receipts/examples/parts/rents';
import { book, debtsOf, receivableOf } from '@backend/business/receipts/receivables';
import { scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import { findUser, signedIn } from '@backend/server/access';
import { MemoryStore } from '@backend/store/store';
import { publish, save, withFields } from '@backend/store/versions';
import { find, loans } from '@backend/story/deals';
import { readExamples } from '@backend/story/loading';
import type { ProcessEnd, Sent } from '@backend/workflow/definition';
import { expect, test } from 'vitest';
import { isRent, type RentCell } from '@/business/schedules/records';
import type { Settlement } from '@/business/schedules/settlement';
import type { ContextFacts } from '@/workflow/context';
import { interestUntil } from './earlyEnds';
import {
  beginSettlement,
  demandSettlement,
  handInSettlement,
  objectionToSettlement,
  SETTLEMENTS,
  settleEarlyEnd,
} from './earlySettlement';

const closed = find(loans, 'loan6');
/**
 * The same loan as if it had never been closed, with eleven rents paid.
 */
const running = { ...closed, closedWith: undefined, paid: 11 };

/** The day on which the twelfth rent of loan 6 falls due, which closed it. */
function storeOnThatDay() {
  const today = new Date();
  const examples = readExamples(today);
  const store = new MemoryStore();
  for (const [name, documents] of examples) for (const one of documents) publish(store, name, save(store, name, one));
  const { rentCells, ...schedule } = scheduleOfLoan(running, today);
  const put = (name: string, id: string, content: object) => {
    const document = store.find(name, id);
    if (!document) throw new Error(`there is no ${id}`);
    publish(store, name, save(store, name, { ...document, content: { ...document.content, ...content } }));
  };
  put('rent_collection', String(scheduleDocumentOf(store, 'loan6')?.id), { rentSchedule: { ...schedule, rentCells } });
  const before = receivableOf(store, 'loan6')?.content.debt ?? [];
  // Debts of term 12 are withheld from debtsOf, so nothing that was booked on that term carries
  // over and it is open again.
  put('account_receivable', 'receivable6', {
    debt: debtsOf(
      rentCells,
      before.filter(({ term }) => term !== 12),
    ),
  });
  // The examples are laid out around the real date, but the process runs on the pay day of term
  // 12, the last day on which that rent isn't overdue.
  const now = new Date(String(rentCells.find(({ term }) => term === 12)?.payDate));
  const user = findUser(store, 'zhangwei');
  if (!user) throw new Error('there is no salesman');
  const begin = (term: unknown) => {
    const context = { loanUniqueId: 'loan6', term };
    const definitionId = 'earlyRepaymentProcess:earlyRepaymentProcess';
    const start = { processId: '', definitionId, store, context, now };
    return beginSettlement({ ...start, user: signedIn(store, user, '') });
  };
  // Approval runs the check before the settlement, so an objection throws while the loan is still
  // unchanged. Other outcomes skip the check.
  const end = (outcome: ProcessEnd['outcome'], context: ContextFacts) => {
    if (outcome === 'approved') demandSettlement({ store, context, now, processId: '' });
    settleEarlyEnd({ store, outcome, context, record: {}, now } as unknown as ProcessEnd);
  };
  return { store, begin, end, today };
}

/**
 * Ids and pay states differ between a settled and a generated schedule, so only the remaining
 * cells are compared.
 */
const amounts = ({ id, payStatus, ...cell }: RentCell) => cell;

test('a loan ends with its next rent, all that is left and a compensation, as the one did that was closed early', () => {
  const { store, begin, end, today } = storeOnThatDay();
  // Term 11 is paid, term 13 has the unpaid term 12 before it, and the loan has no term 25.
  expect(() => begin('11')).toThrow('该期已还');
  expect(() => begin('13')).toThrow('该期之前有租金未还');
  expect(() => begin('25')).toThrow('请先勾选期次');
  const context = begin('12');
  const request = store.find(SETTLEMENTS, String(context.settlementId));
  if (!request) throw new Error('there is no request');
  // The penalty is the preset 1 % of the remaining 1,235,899.64, rounded to the cent: 12,358.9964
  // becomes 12,359.
  expect(request.content.formData).toMatchObject({ earlyTotal: 1_342_269.1, penalty: 12_359 });
  expect(objectionToSettlement(request, store)).toBeUndefined();
  expect(objectionToSettlement(withFields(request, { penalty: 0 }), store)?.said).toContain('金额');
  // Nobody gets money for ending a loan.
  const refund = { defaultRate: -100, penalty: -1_235_899.64 };
  expect(objectionToSettlement(withFields(request, refund), store)?.said).toContain('违约金比例');

  const cells = () => scheduleDocumentOf(store, 'loan6')?.content.rentSchedule.rentCells ?? [];
  const before = cells();
  end('vetoed', context);
  end('aborted', context);
  expect(cells()).toEqual(before);
  end('approved', context);

  expect(cells().map(amounts)).toEqual(scheduleOfLoan(closed, today).rentCells.map(amounts));
  const debts = receivableOf(store, 'loan6')?.content.debt ?? [];
  // The settlement leaves two debts at the end: the total with its interest, and the compensation.
  expect(debts.slice(-2).map(({ planCollectAmount }) => planCollectAmount)).toEqual([1_342_269.1, 12_359]);
  expect(debts.filter(isRent).filter(({ collectedAmount }) => collectedAmount)).toHaveLength(11);
  // The settled loan no longer stands as the request states it, so a second approval is refused.
  expect(() => end('approved', context)).toThrow('已变化');
});

test('interest runs by days until the loan ends; rents that were paid since end the request', () => {
  const { store, begin, end } = storeOnThatDay();
  const context = begin('12');
  const request = store.find(SETTLEMENTS, String(context.settlementId));
  if (!request) throw new Error('there is no request');
  const { collectedDate = '', restPrincipal = 0, restRent } = request.content.formData as Settlement;
  // Ending on the day from which interest runs makes zero days of interest, so the total is just
  // the principal.
  const early = { endDate: collectedDate, earlyInterest: 0, earlyTotal: restPrincipal };
  expect(restRent).toBe(1_235_899.64);
  // The first rent in advance falls due with the payout.
  const advance = { next: { term: 1, payDate: collectedDate, interest: 0 }, from: collectedDate, principal: 1 };
  // Both days are the same, so there are no days to divide by and the interest of the plan is
  // taken as it is.
  expect(interestUntil(advance, collectedDate)).toBe(0);
  const handIn = (now: Date) => () => handInSettlement({ store, context, now } as unknown as Sent);
  expect(handIn(new Date(String(request.content.formData.endDate)))).not.toThrow();
  // Term 12 is overdue by then, and that is checked before the end day is.
  expect(handIn(new Date('2099-01-01'))).toThrow('第12期已逾期');
  expect(objectionToSettlement(withFields(request, early), store)).toBeUndefined();
  expect(objectionToSettlement(withFields(request, { endDate: '2099-01-01' }), store)?.said).toContain('之间');
  save(store, SETTLEMENTS, withFields(request, early));
  // The saved request now ends on the earlier day, while the date of handing in still comes from
  // the first version.
  expect(handIn(new Date(String(request.content.formData.endDate)))).toThrow('早于今天');
  // Even a payment of 1 makes term 12 begun, and then restOf yields nothing to settle.
  book(store, 'loan6', { receivable6term12: { itemId: 'one', amountType: '1', thisCollectAmount: 1 } });
  expect(() => end('approved', context)).toThrow('第12期已有还款');
  const open = receivableOf(store, 'loan6')?.content.debt.filter((debt) => isRent(debt) && debt.term > 11) ?? [];
  // Once each remaining rent is paid in full, no next rent is left, and the objection changes
  // accordingly.
  for (const { id, planCollectAmount } of open) {
    book(store, 'loan6', { [id]: { itemId: 'one', amountType: '1', thisCollectAmount: planCollectAmount } });
  }
  expect(() => end('approved', context)).toThrow('没有可提前结清的租金');
  // Nobody chooses another day in vain before reading that.
  expect(handIn(new Date('2099-01-01'))).not.toThrow();
});
