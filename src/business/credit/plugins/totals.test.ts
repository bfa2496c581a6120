/*
 * Checks the processors for totals, ratings and risk ratios without a server. A mocked document
 * search supplies the stored limits, and a helper calls a processor by name with a minimal call
 * around the case's own values. The tests of totals run each case twice, first with only the
 * form's own limit stored and then with a second one; the remaining cases don't depend on stored
 * limits.
 */
import { expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import type { PluginServices, ProcessorCall } from '@/engine/rules/pluginContract';
import { FLOW } from '../records';
import { linkCalc } from './totals';

const found = vi.fn(async () => [] as object[]);
const services = { strict: { getDocumentsByCondition: found } } as unknown as PluginServices;
const limit = (uniqueId: string, formData: object) => ({ uniqueId, content: { formData } });

const run = (name: string, call: object, formData: FormValues = {}) => {
  // The call is spread last, so a case can add flow data or replace any of these defaults.
  const whole = { params: {}, auditFormData: { uniqueId: 'own' }, formData: { applyId: 'a', ...formData }, ...call };
  return linkCalc[name]?.(whole as unknown as ProcessorCall, services);
};

const ADDITION = { taskGuideData: { processDefinitionId: FLOW.addition } };
/**
 * The two amounts differ so that the result tells which one was added: 400 in an addition, 7
 * otherwise.
 */
const LAST = { totalLimitAmountLast: 400, borrowAmount: 7 };

test.each<[name: string, call: object, data: FormValues, alone: unknown, withAnother: unknown]>([
  ['sumApplyTotalLimit', { changedValue: '100' }, {}, undefined, 300],
  ['sumLimitAmountByFlow', { changedValue: 100, ...ADDITION }, LAST, 500, 700],
  ['sumLimitAmountByFlow', { changedValue: 100 }, LAST, 100, 307],
  ['sumApplyLimitAmountAdd', { changedValue: 100 }, {}, 100, 100.1],
])('%s of %j', async (name, call, data, alone, withAnother) => {
  // A stored amount of 9 that must not appear in any total, since the form's own limit is left
  // out.
  const own = limit('own', { totalLimitAmount: 9 });
  found.mockResolvedValueOnce([own]);
  expect(await run(name, call, data)).toBe(alone);
  found.mockResolvedValueOnce([own, limit('other', { totalLimitAmount: 200, applyLimitAmountAdd: 0.1 })]);
  expect(await run(name, call, data)).toBe(withAnother);
});

test.each<[name: string, changedValue: unknown, data: FormValues, answer: unknown]>([
  ['obligorRatingSteps', 0, { preliminaryObligorRating: '5-', steps: 2 }, ['6-', 13, '6-', '6-']],
  ['obligorRatingSteps', 0, { steps: '-12' }, ['1', -1, '1', '1']],
  ['obligorRatingSteps', 0, { preliminaryObligorRating: '10', Steps: 12 }, ['10', 31, '10', '10']],
  ['riskLimitRatio', 200, { internalRiskLimit: '1:3.00', sellTarget: 500 }, '1:2.50'],
  ['riskLimitRatio', 200, { internalRiskLimit: '1:3.00', sellTarget: 0 }, 'N/A'],
  ['riskLimitRatio', 0, { internalRiskLimit: '1:3.00', sellTarget: 5 }, 'N/A'],
  ['resetEarlierRowStates', [{ a: 1 }, { a: 2 }], {}, [{ a: 1, state: '0' }, { a: 2 }]],
])('%s of %j in %j', async (name, changedValue, data, answer) =>
  expect(await run(name, { changedValue }, data)).toEqual(answer),
);
