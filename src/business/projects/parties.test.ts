/*
 * Checks against the test server which parties a project has, in which order, and which documents
 * each of them must hand in, with the guarantors taken from its limits. An expected line holds the
 * party's id, its template code and the keys of its required papers.
 */
import { expect, test } from 'vitest';
import { startServer } from '@/testing';
import { BY_LIMITS, partiesOf } from './parties';

startServer({ user: 'zhangwei' });

test.each([
  [
    'project1',
    [
      'cust1001 lesseeDataList licence',
      'cust1006 commonTenant licence,resolution',
      'cust1008 guarantorShares resolution',
      'person2001 guarantorPerson identity',
      'person2002 guarantorPerson identity',
    ],
  ],
  ['project3', ['cust1003 buyerDataList licence']],
])('each party of %s hands in its own documents', async (project, expected) => {
  const parties = await partiesOf(project, BY_LIMITS('process1'));
  const lines = parties.map(({ id, code, papers }) => {
    const required = papers.filter(({ isRequired }) => isRequired);
    // For the licence of cust1001 this is "cust1001-lesseeDataList-process1-licence".
    for (const { key, condition } of required) expect(condition.flowID).toBe(`${id}-${code}-process1-${key}`);
    return `${id} ${code} ${required.map(({ key }) => key)}`;
  });
  expect(lines).toEqual(expected);
});
