/*
 * Checks the rules for posted amounts against a plain object that stands in for the open document.
 * The splitting rule writes late, so its calls are started first, pending writes are then forced,
 * and only after that are the results read. The other two rules answer at once and are compared
 * directly.
 */
import { expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import { finishPendingWrites } from '@/engine/pendingWrites';
import type { PluginServices, ProcessorCall } from '@/engine/rules/pluginContract';
import { linkCalc } from './postedAmounts';

const message = { error: vi.fn() };
const services = { message } as unknown as PluginServices;

/**
 * Builds the lines of one fee in the order that the rule relies on: parts "1" and "2", then the
 * total, which has no number.
 */
const fee = (feeUniqueId: string, ...amounts: number[]) =>
  amounts.map((rmbValue, at) => ({ feeUniqueId, number: at < 2 ? String(at + 1) : undefined, rmbValue }));

/** The amounts after these rows were edited within the same second. */
async function amountsAfter(postInstructionList: FormValues[], ...edited: number[]) {
  const data = { postInstructionList };
  const formChangeHandler = (values: object) => void Object.assign(data, values);
  const refData = { _rootComponent: { props: {}, getFormData: () => data, formChangeHandler } };
  // `edited` holds places in the whole list, so 4 is the second line of the second fee.
  const calls = edited.map((at) => ({ refData, formData: postInstructionList[at] }) as unknown as ProcessorCall);
  // All calls start before any is awaited; awaiting them one by one would not show two changes
  // that wait together.
  const done = calls.map((call) => linkCalc.splitPostInstructionAmount?.(call, services));
  await finishPendingWrites();
  await Promise.all(done);
  return data.postInstructionList.map(({ rmbValue }) => rmbValue);
}

test('two parts of a fee always add up to its total, also when two fees are changed at once', async () => {
  // The second part is 30 of 100, so the first becomes 70.
  expect(await amountsAfter(fee('a', 0, 30, 100), 1)).toEqual([70, 30, 100]);
  // Place 0 holds 40 of 100, which makes its partner 60; place 4 holds 5 of 8, which makes its
  // partner 3. Neither change displaces the other.
  expect(await amountsAfter([...fee('a', 40, 0, 100), ...fee('b', 0, 5, 8)], 0, 4)).toEqual([40, 60, 100, 3, 5, 8]);
  expect(message.error).not.toHaveBeenCalled();
  // 120 is more than 100, so the edited part falls to 0 and its partner takes the whole 100.
  expect(await amountsAfter(fee('a', 120, 0, 100), 0)).toEqual([0, 100, 100]);
  expect(message.error).toHaveBeenCalledWith(expect.stringContaining('100'));
});

test('the amount paid stands in all lines, or in their total', () => {
  const names = { deductActualAmountPaid: 'paid', postInstructionList: 'lines' };
  const set = (formData: FormValues) =>
    linkCalc.deductAmountToPostInstruction?.({ formData, params: names } as unknown as ProcessorCall, services);
  const lines = fee('a', 1, 2, 3);
  // An empty amount hands back the very same list, hence `toBe`.
  expect(set({ paid: '', lines })).toBe(lines);
  expect(set({ paid: '9', lines })).toMatchObject([{ rmbValue: 1 }, { rmbValue: 2 }, { rmbValue: 9 }]);
  const formData = { deductActualAmountPaid: 5, postInstructionList: lines.slice(1) };
  const call = { formData } as unknown as ProcessorCall;
  expect(linkCalc.postInstructionAmounts?.(call, services)).toMatchObject([[{ rmbValue: 5 }, { rmbValue: 5 }]]);
});
