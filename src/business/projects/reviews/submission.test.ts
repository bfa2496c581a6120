/*
 * Runs one submission against a test server through refusal, a lost answer and a repeated try. The
 * steps build on each other: the same Submission is used throughout, and the meeting must be
 * stored before the process can go through.
 */
import { expect, test } from 'vitest';
import { strict } from '@/core/documents';
import { startServer } from '@/testing';
import { MEETING, PROCESS, type WaitingProcess } from './records';
import { Submission } from './submission';

const server = startServer({ user: 'hejun' });

const waiting = () =>
  strict.getDocumentsBySqlCodeAndNotPage<WaitingProcess>({ ...PROCESS, configCode: 'meetingProcessQuery' });

test('each process goes through once, and those that refuse are named', async () => {
  const [project] = await waiting();
  if (!project) throw new Error('no process waits for a meeting');
  // Somebody took it back since the list was read.
  const gone = { ...project, procId: 'gone', contextId: `${project.contextId}0` };
  const submission = new Submission();
  // No meeting names the project yet, so it is refused and stays out of what has gone through.
  expect(await submission.submit([project])).toMatchObject([{ reason: '还没有评审会议，请先选择上会流程' }]);
  await strict.createDocuments({
    ...MEETING,
    documents: [{ content: { formData: { willProjects: submission.with([project]) } } }],
  });
  // No committee can be read for the altered contextId, so it counts as missing.
  expect(await submission.withoutCommittee([project, gone])).toEqual([gone]);

  // The work is done, and its answer lost.
  await server.backend.fail({ path: '/submit/submit$', drop: true, after: true, times: 1 });
  // The refused one goes first, to show that it doesn't hold up the other. The answer is dropped
  // once, so the second sending must bring it.
  const refused = await submission.submit([gone, project]);
  expect(refused).toEqual([{ process: gone, reason: '流程当前没有“提交”操作' }]);
  expect(submission.through).toEqual([project]);
  expect(await waiting()).toEqual([]);
  // The meeting could not be stored: the next try brings the same projects.
  expect(await submission.withoutCommittee([project])).toEqual([]);
  // Already through, so it is filtered out and nothing is sent.
  expect(await submission.submit([project])).toEqual([]);
  expect(submission.through).toEqual([project]);
});
