import { MemoryStore } from '@backend/store/store';
import { changeInPlace, publish, save } from '@backend/store/versions';
import { readExamples } from '@backend/story/loading';
import { expect, test } from 'vitest';
import { occupy, vacate } from './limitAmounts';

test('a drawdown takes up its limit once, and gives back once what it took', () => {
  const store = new MemoryStore();
  const limit = readExamples(new Date())
    .get('limit_credit_info')
    ?.find(({ id }) => id === 'limit3');
  if (limit) publish(store, 'limit_credit_info', save(store, 'limit_credit_info', limit));
  const draw = (applicationAmount: number) =>
    occupy(
      store,
      save(store, 'contract_main_info', { id: 'one', content: { formData: { limitId: 'limit3', applicationAmount } } }),
    );
  const amounts = () => {
    const limit = store.find('limit_credit_info_res', 'limit3')?.content.formData ?? {};
    return [limit.usedAmount, limit.availableAmount, limit.forfaitingUsedAmount, limit.forfaitingAvailableAmount];
  };
  const before = amounts();
  draw(400_000);
  draw(500_000);
  expect(amounts()).toEqual([4_000_000, 2_000_000, 4_000_000, 2_000_000]);
  expect(() => draw(2_500_000.01)).toThrow();
  expect(amounts()).toEqual([4_000_000, 2_000_000, 4_000_000, 2_000_000]);
  vacate(store, 'one');
  vacate(store, 'one');
  expect(amounts()).toEqual(before);

  // Factoring has no more than its part.
  changeInPlace(store, 'limit_credit_info', 'limit3', { leasingAmount: 5_000_000, forfaitingAvailableAmount: 300_000 });
  expect(() => draw(300_000.01)).toThrow();
  draw(300_000);
});
