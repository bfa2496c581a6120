/*
 * Runs the rule for changed kinds of amendment against a small page object and a faked query
 * service. Each case gives the kinds before and after, what the form held already, and the fields
 * the rule must write.
 */
import { expect, test } from 'vitest';
import type { FormValues } from '@/core/documents';
import { finishPendingWrites } from '@/engine/pendingWrites';
import type { PluginServices, ProcessorCall } from '@/engine/rules/pluginContract';
import { linkCalc } from './amendments';

/**
 * The answer repeats the code of the query, so a filled list shows which query it came from.
 */
const getDocumentsBySqlCodeAndNotPage = async ({ configCode }: { configCode: string }) => [{ configCode }];
const services = { strict: { getDocumentsBySqlCodeAndNotPage } } as unknown as PluginServices;
const [guarantees, loans] = ['postLoanAmendGetGuarantees', 'postLoanAmendGetPrepaySchedule'].map((configCode) => [
  { configCode },
]);

test.each<[before: string[], now: string[], form: FormValues, changed: FormValues]>([
  [[], ['2'], {}, { guaranteeChange: guarantees, guaranteeOrg: guarantees }],
  [
    ['2'],
    ['0'],
    {},
    { guaranteeChange: [], guaranteeOrg: guarantees, extensionSchedule: loans, extensionScheduleOrg: loans },
  ],
  [['0'], ['0', '1'], {}, { extensionSchedule: loans, extensionScheduleOrg: loans, prepaySchedule: loans }],
  [[], ['1'], { guaranteeChange: [{}] }, { prepaySchedule: loans, guaranteeChange: [] }],
  [[], ['1'], { prepaySchedule: [{ own: 1 }] }, { prepaySchedule: [{ own: 1 }], guaranteeChange: [] }],
  [[], ['3'], { guaranteeChange: [{}] }, { guaranteeChange: [] }],
])('after %j, %j is asked for', async (before, changedValue, form, changed) => {
  const data: FormValues = { custId: 'cust1001', applyType: before, ...form };
  const formChangeHandler = (values: object) => void Object.assign(data, values);
  // The page hands out a copy, so data that the rule read earlier doesn't change when values are
  // written.
  const refData = { _rootComponent: { props: {}, getFormData: () => ({ ...data }), formChangeHandler } };
  await linkCalc.postLoanAmendLists?.({ refData, changedValue } as unknown as ProcessorCall, services);
  // The rule writes through a queue; the comparison waits for it and for one more turn of the
  // timers.
  await finishPendingWrites();
  await new Promise((done) => setTimeout(done));
  // The whole form is compared, so a field written without need fails the case too.
  expect(data).toEqual({ custId: 'cust1001', applyType: before, ...form, ...changed });
});
