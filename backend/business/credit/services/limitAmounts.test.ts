/*
 * Checks against a store in memory how drawdowns take from a limit in force and give back to it.
 * Each test loads the example limit limit3 with what hangs on it, then draws through occupy and
 * returns through vacate. Amounts are read from the released copy after each step. The steps build
 * on one another, so their order and figures can't be changed singly.
 */
import type { Stored } from '@backend/server/contract';
import { MemoryStore } from '@backend/store/store';
import { changeInPlace, publish, save, withFields } from '@backend/store/versions';
import { readExamples } from '@backend/story/loading';
import { expect, test } from 'vitest';
import { lendableOf } from '@/business/credit/records';
import { addAmounts } from '@/core/money';
import { occupy, vacate } from './limitAmounts';

function storeWithLimit() {
  const store = new MemoryStore();
  const examples = readExamples(new Date());
  for (const name of ['limit_credit_info', 'contract_main_info', '_occupied']) {
    // The limit matches by its own id, contracts and occupied amounts by their limitId.
    const own = ({ id, content }: Pick<Stored, 'content'> & { id?: string }) =>
      [id, content.formData.limitId].includes('limit3');
    // Saving alone isn't enough, since occupy looks for the released copy of the limit.
    for (const one of (examples.get(name) ?? []).filter(own)) publish(store, name, save(store, name, one));
  }
  // Drawing again under the same id replaces what that drawdown had taken.
  const draw = (id: string, applicationAmount: number, businessType = '1') => {
    const formData = { limitId: 'limit3', applicationAmount, businessType };
    occupy(store, save(store, 'contract_main_info', { id, content: { formData } }));
  };
  // A function, because each drawdown changes the stored amounts.
  const limit = () => store.find('limit_credit_info_res', 'limit3')?.content.formData ?? {};
  return { store, draw, limit };
}

test('a drawdown takes up its limit once, and gives back once what it took', () => {
  const { store, draw, limit } = storeWithLimit();
  const amounts = () => {
    const { usedAmount, availableAmount, forfaitingUsedAmount, forfaitingAvailableAmount } = limit();
    return [usedAmount, availableAmount, forfaitingUsedAmount, forfaitingAvailableAmount];
  };
  const before = amounts();
  draw('one', 400_000);
  draw('one', 500_000);
  // The limit starts with 3,500,000 used; the second draw replaces the 400,000, which gives
  // 4,000,000 and not 4,400,000.
  expect(amounts()).toEqual([4_000_000, 2_000_000, 4_000_000, 2_000_000]);
  // Its own 500,000 is given back first, so 2,500,000 is free, and this is one cent more. The
  // refusal has to undo that return as well.
  expect(() => draw('one', 2_500_000.01)).toThrow();
  expect(amounts()).toEqual([4_000_000, 2_000_000, 4_000_000, 2_000_000]);
  // Whoever asks for another limit meanwhile goes on asking for that.
  const asked = { totalLimitAmount: 8_000_000, forfaitingAmount: 5_000_000 };
  // Changes the working copy alone; vacate must leave the amounts asked for there as they are.
  save(store, 'limit_credit_info', withFields(store.find('limit_credit_info', 'limit3') as Stored, asked));
  vacate(store, 'one');
  // The first call removed the record of what was occupied, so this one finds nothing to return.
  vacate(store, 'one');
  expect(amounts()).toEqual(before);
  expect(store.find('limit_credit_info', 'limit3')?.content.formData).toMatchObject(asked);
});

test('of a limit for leases and factoring, each draws on its own part once it was split, and on all of it before', () => {
  const { store, draw, limit } = storeWithLimit();
  const change = (fields: object) => changeInPlace(store, 'limit_credit_info', 'limit3', fields);
  change({ businessType: ['lease', '0', '1'] });
  draw('lease', 1_000_000, 'lease');
  draw('factored', 300_000);
  // The lease isn't counted as factoring: 3,500,000 + 300,000 is used. Before the split it still
  // lessens what is left: 6,000,000 - 3,800,000 - 1,000,000 = 1,200,000.
  expect(limit()).toMatchObject({ forfaitingUsedAmount: 3_800_000, forfaitingAvailableAmount: 1_200_000 });
  expect(lendableOf(limit())).toBe(1_200_000);

  // 3,800,000 of the 4,000,000 for factoring is used, hence the 200,000; leases have 1,000,000
  // left of 2,000,000.
  change({ forfaitingAmount: 4_000_000, leasingAmount: 2_000_000, forfaitingAvailableAmount: 200_000 });
  // More is left of the whole: whoever asks reads of which part it is.
  const only = (text: string) =>
    expect.objectContaining({ body: { code: 50001, message: expect.stringContaining(text) } });
  expect(() => draw('more', 200_000.01)).toThrow(only('保理额度L0003现可用的200,000.00'));
  expect(() => draw('more', 1_000_000.01, 'lease')).toThrow(only('短融额度L0003现可用的1,000,000.00'));
  draw('more', 200_000);
  draw('last', 1_000_000, 'lease');
  vacate(store, 'factored');
  const { usedAmount, availableAmount, forfaitingUsedAmount, forfaitingAvailableAmount } = limit();
  // 4,800,000 + 200,000 + 1,000,000 - 300,000 = 5,700,000.
  expect([usedAmount, availableAmount]).toEqual([5_700_000, 300_000]);
  expect([forfaitingUsedAmount, forfaitingAvailableAmount]).toEqual([3_700_000, 300_000]);
  expect(addAmounts(usedAmount, availableAmount)).toBe(6_000_000);
});
