/*
 * Follows forecasts from their beginning to success or failure in a MemoryStore. The tests call
 * finishForecast directly, with a fixed time, instead of waiting for a timer. storeWithPlan gives
 * 'me' and 'you' the same plan, so that a change to the wrong user's documents would show.
 */
import { MemoryStore } from '@backend/store/store';
import { expect, test } from 'vitest';
import { beginForecast, endInterrupted, finishForecast } from './forecasts';

const at = new Date(2026, 0, 15);
const terms = { annualInterestRate: 12, leasePeriod: 2, algTemplate: '2' };

function storeWithPlan(more: object = {}) {
  const store = new MemoryStore();
  const put = (name: string, receiverId: string, fields: object) =>
    store.put(name, { content: { formData: { receiverId, ...fields } } }, receiverId);
  // The tax rate is looked up by rowsOf before any schedule is made, so the store needs one.
  put('vat_rate', '', { state: '1', description: '有形动产租赁', rate: 13 });
  // Only scenario A takes the extra terms, which lets a test spoil A and leave B computable.
  put('FC_Tool_basic_setting', 'me', {
    basicSetting: [
      { senario: 'A', ...terms, ...more },
      { senario: 'B', ...terms },
    ],
  });
  const inputInfo = ['A', 'B'].map((senario) => ({ senario, newBookingAmount: 1000 }));
  put('FC_Tool_input', 'me', { date: '2026-01-31', inputInfo });
  put('FC_Tool_input', 'you', { date: '2026-01-31', inputInfo });
  put('forecast_amort', 'you', { senario: 'A' });
  return store;
}
const values = (store: MemoryStore, name: string, field: string) =>
  store.all(name).map(({ content }) => content.formData[field]);

test('the chosen scenarios bring their rents month by month, and nobody else’s forecast changes', () => {
  const store = storeWithPlan();
  expect(beginForecast(store, 'me')).toBe(true);
  expect(values(store, 'FC_Tool_input', 'forecastStatus')).toEqual(['1', undefined]);
  expect(beginForecast(store, 'me')).toBe(false);
  finishForecast(store, 'me', ['A'], at);
  const rows = store.all('forecast_amort').map(({ content: { formData } }) => formData);
  // The 1000 are paid back in two equal parts of 500. At 12% a year the first month costs 1% of
  // 1000, which is 10, and the second 1% of the 500 left, which is 5.
  expect(rows.filter(({ receiverId }) => receiverId === 'me')).toMatchObject([
    { month: '2026-01-31', newBookingAmount: 1000, currentRent: 0, remainingPrincipal: 1000 },
    { month: '2026-02-28', principal: 500, interest: 10, remainingPrincipal: 500 },
    { month: '2026-03-31', principal: 500, interest: 5, remainingPrincipal: 0 },
  ]);
  // Three new rows and the one that 'you' had before. Scenario B is in the plan too but wasn't
  // chosen, so it brings none.
  expect(rows).toHaveLength(4);
  expect(values(store, 'FC_Tool_input', 'forecastStatus')).toEqual(['2', undefined]);
  expect(values(store, '_message', 'receivers')).toEqual([['me']]);
});

test('a forecast ends also when it can’t be computed, or when the server has stopped meanwhile', () => {
  // A period of 0 months can't be turned into a schedule, so finishForecast takes its failure
  // path.
  const store = storeWithPlan({ leasePeriod: 0 });
  beginForecast(store, 'me');
  finishForecast(store, 'me', ['A'], at);
  expect(values(store, 'FC_Tool_input', 'forecastStatus')).toEqual(['0', undefined]);
  expect(values(store, '_message', 'title')).toEqual(['业务预测失败']);
  beginForecast(store, 'me');
  // Without this call the plan would still be marked as running, and the next beginForecast would
  // answer false.
  endInterrupted(store);
  expect(beginForecast(store, 'me')).toBe(true);
});
