/*
 * Runs a whole backend and plays the end of a credit approval against its example data. The labels
 * handed out are first stored as a distribution, which the process finds through its context. The
 * mapping of holders is then compared before and after, drawdowns are checked against it, and at
 * last the dates are moved on by a year. The steps build on one another, so their order matters.
 */
import { startBackend } from '@backend/testing';
import type { ProcessEnd } from '@backend/workflow/definition';
import { definitions } from '@backend/workflow/definitions';
import { expect, test } from 'vitest';
import { DISTRIBUTION, LABEL } from '@/business/discounts/records';
import { checkLabel, followDates, holders } from './discounts';

test('labels that a credit brings hold from its approval on, but for customers who draw by theirs', async () => {
  const { store, stop } = await startBackend();
  const now = new Date();
  const give = (debtorId: string, discountLabelId: string) => ({ debtorId, discountLabelId });
  const distributionList = [
    give('cust1001', 'discountlabel1'),
    give('cust1004', 'discountlabel2'),
    // It has run out.
    give('cust1005', 'discountlabel3'),
  ];
  const { id } = store.put(DISTRIBUTION.collectionName, { content: { formData: { distributionList } } });
  const end = (outcome: ProcessEnd['outcome'], process = 'newCreditApproval') => {
    const context = { checkDiscountLabelId: id, applyId: 'none' };
    definitions.get(process)?.onEnd?.({ outcome, context, record: { id, content: {} } as never, store, now });
  };
  const labels = () => holders(store).map(({ custId, discountLabelId }) => `${custId} ${discountLabelId}`);
  const before = labels();
  end('vetoed');
  // Whoever amends a limit could name what was refused to others.
  end('approved', 'LimitAmend');
  expect(labels()).toEqual(before);
  end('approved');
  // Only one of the three gets in, at the end of the list: enterLabels skips labels out of force
  // and customers in the middle of a drawdown.
  expect(labels()).toEqual([...before, 'cust1001 discountlabel1']);

  const draw = (custId: string, discountLabelId?: string) => () => checkLabel(store, { custId, discountLabelId }, now);
  expect(draw('cust1001', 'discountlabel1')).not.toThrow();
  // A drawdown without a label passes at once, whatever its customer holds.
  expect(draw('cust1001')).not.toThrow();
  expect(draw('cust1001', 'discountlabel2')).toThrow('失效');

  const nextYear = new Date(now.getFullYear() + 1, now.getMonth(), now.getDate());
  // The count covers labels whose stored state no longer fits the new day.
  expect(followDates(store, nextYear)).toBe(2);
  expect(store.find(`${LABEL.collectionName}_res`, 'discountlabel1')?.content.formData.discountLabelState).toBe('0');
  // This still asks with today's date, as the draw above that passed did. The refusal therefore
  // comes from the state that followDates has stored.
  expect(draw('cust1001', 'discountlabel1')).toThrow('失效');
  await stop();
});
