/*
 * The tests check how a credit report keeps up with its limit: merging fresh values into written
 * ones, detecting outdated figures, reading an addendum and grading an answer. Two of them run on
 * documents of the started server, found by fixed ids, and go from reportedLimits to isOutdated or
 * readReport. The other two pass plain values.
 */
import { expect, test } from 'vitest';
import { strict } from '@/core/documents';
import { startServer } from '@/testing';
import type { WorkItem } from '@/workflow/records';
import { LIMIT } from '../records';
import { answered } from '../standards';
import { limitStateOf } from './records';
import { refreshedValues } from './refreshing';
import { isOutdated, readReport, reportCodeOf, reportedLimits } from './reports';

startServer({ user: 'lina' });

/**
 * The cast lets this partial place through; reportedLimits takes processDefinitionId from it to
 * choose the limits and to decide whether amendments are looked up.
 */
const placeIn = (processDefinitionId: string) =>
  ({ taskGuideData: { processDefinitionId } as WorkItem, taskGuideContextId: '' }) as never;

test('a refresh leaves rows, ticks and words of the author', () => {
  const tick = { id: 1, conditions: 'from 沈国华' };
  // Row 1 was proposed as true but stands at false, so false is kept; row 2 still equals its
  // proposal and takes the fresh true. Role "gone" has sysCreate and no fresh counterpart, so it
  // is dropped, while "own" lacks the mark and stays.
  const before = {
    custId: 'a',
    risks: 'own words',
    roleInfoList: [{ uniqueId: 'a', note: 'own' }, { uniqueId: 'own' }, { uniqueId: 'gone', sysCreate: true }],
    riskConditionList: [
      { ...tick, select: false, proposed: true },
      { id: 2, select: false, proposed: false },
    ],
  };
  const fresh = {
    custId: 'a',
    risks: '',
    division: 'HC',
    roleInfoList: [{ uniqueId: 'a', sysCreate: true }],
    riskConditionList: [
      { ...tick, select: true },
      { id: 2, select: true },
    ],
  };
  const always = { alwaysRefresh: true };
  const refreshField = { roleInfoList: always, riskConditionList: always, division: {} };
  const values = refreshedValues({ refreshField }, before, fresh);
  expect(values).toMatchObject({
    roleInfoList: [{ uniqueId: 'a', note: 'own', sysCreate: true }, { uniqueId: 'own' }],
    // What the author has decided stays; what he left as it was follows the limit.
    riskConditionList: [{ select: false }, { select: true }],
  });
  // Division is left out although the fresh value is "HC": it has no alwaysRefresh, and the
  // customer is the same. Another custId brings it in.
  expect(Object.keys(values)).toHaveLength(2);
  expect(refreshedValues({ refreshField }, before, { ...fresh, custId: 'b' }).division).toBe('HC');
});

test('a report knows that its limit has changed, and keeps the form that was picked', async () => {
  const [first, second] = await reportedLimits('apply7', placeIn('newCreditApproval:newCreditApproval'));
  const report = first?.report?.content.formData;
  if (!first || !report) throw new Error('the first limit has no report');
  expect(second?.report).toBeUndefined();
  const context = { totalCreditAmount: 8_000_000, custProperty: 'Hospitals' };
  const code = reportCodeOf(report, context);
  expect(isOutdated(first, code)).toBe(false);
  const { content } = first;
  // Only the limit's amount differs here, so the limitState stored in the report no longer
  // matches.
  const raised = { ...first, content: { ...content, formData: { ...content.formData, totalLimitAmount: 1 } } };
  expect(isOutdated(raised, code)).toBe(true);
  // withRequests overwrites _isValidate on limits, so counting it in the state would make
  // untouched reports look outdated.
  expect(limitStateOf({ ...content.formData, _isValidate: false })).toBe(limitStateOf(content.formData));
  expect(reportCodeOf({ ...report, isTemplatePicked: true, schemaCode: 'CreditReportNoHC1' }, context)).toBe(
    'CreditReportNoHC1',
  );
});

test('an addendum tells what is amended, and charges the limit with the difference only', async () => {
  const process = 'LimitAmend:LimitAmend';
  const own = await strict.getDocumentByUniqueId({ ...LIMIT, id: 'limit10' });
  const id = String(own?.content.formData.applyId);
  const [limit] = await reportedLimits(id, placeIn(process));
  if (!limit) throw new Error('the amendment has no limit');
  // With an amendment, readReport puts the amounts before and after it into the limit, hence
  // 3,000,000 + 800,000 = 3,800,000 below.
  const { values, unread } = await readReport(limit, {
    code: 'CreditReportLessFourM',
    procDefId: process,
    applyId: id,
  });
  expect(unread).toEqual([]);
  expect(values).toMatchObject({ addendumNumber: 1, applyIds: [id], application: '2' });
  expect(values.adjustInfo).toContain('Adjust Type');
  expect(values.limitOverviewList).toMatchObject([
    { obligor: 'cust1006', existingLimits: 3_000_000, limitChange: 800_000, newLimits: 3_800_000 },
    { obligor: 'cust1008', limitChange: 0 },
    { obligor: 'person2001', existingLimits: 0 },
  ]);
});

test('an answer passes by the options that its standard names', () => {
  const once = answered([], 'insured', '2', '[1, 2]');
  expect(once).toEqual([{ code: 'insured', value: '2', isPass: '1' }]);
  // A second answer to the same code replaces the first instead of joining it.
  expect(answered(once, 'insured', '0', '[1, 2]')).toEqual([{ code: 'insured', value: '0', isPass: '0' }]);
  // Text that is no list of options fails the answer without throwing.
  expect(answered([], 'insured', '1', 'no list')[0]?.isPass).toBe('0');
});
