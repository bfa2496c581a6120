/*
 * Checks the rights around committee reviews by sending the same request as several users and
 * comparing who gets through. The backend is shared, so a request that is allowed really changes
 * the store for what follows.
 */
import { startBackend, type TestBackend } from '@backend/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { where } from '@/core/documents';
import { enginePaths } from '@/workflow/paths';

/** The host, two more of the committee, whoever applied, and an administrator. */
const USERS = ['hejun', 'tangli', 'songtao', 'zhangwei', 'admin'];

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

/**
 * Asks one user after the other, so the names come back in the order of USERS. Any status outside
 * 200 to 299 counts as refused.
 */
async function whoMay(request: string, body: object): Promise<string[]> {
  const allowed: string[] = [];
  for (const user of USERS) if ((await backend.ask(user, request, body)).ok) allowed.push(user);
  return allowed;
}

test('the committee is named where a process waits for its meeting, and nowhere else', async () => {
  const name = (id: string) => {
    const content = backend.store.find('flow_business_record', id)?.content;
    // The whole document is sent back with only the judges replaced, so the answer depends on that
    // one field.
    const changed = { ...content, formData: { ...content?.formData, judges: 'user-tangli' } };
    return whoMay(`PUT /api/contract/document?collectionName=flow_business_record&id=${id}`, changed);
  };
  expect(await name('process7b')).toEqual(['hejun']);
  expect(await name('process8')).toEqual([]);

  // Whoever applies can't bring an own committee along, by neither way into the context.
  const param = { procDefId: 'projectApproval:projectApproval' };
  const begun = await backend.ask('zhangwei', `POST ${enginePaths.createflow}`, {
    context: { judges: 'user-tangli' },
    param,
    taskGuideContextId: 'TRSystem',
  });
  const { data } = (await begun.json()) as { data: { contextId: string }[] };
  // The process just begun is taken to be the last in the store, so nothing else may start one in
  // between.
  const process = backend.store.all('_process').at(-1);
  const attributes = { judges: 'user-tangli' };
  const body = { taskGuideContextId: data[0]?.contextId, attributes };
  await backend.ask('zhangwei', `POST ${enginePaths.setProcInstAttrs}`, body);
  // Both attempts are judged by what is stored in the end, not by the status of the second
  // request.
  expect(backend.store.find('_process', String(process?.id))?.content.formData.attributes).not.toHaveProperty('judges');
});

test('a meeting is called by the host, with projects that wait for one or went through to the committee', async () => {
  const hold = (procId: string) =>
    whoMay('POST /api/contract/document?collectionName=meeting_manngement_info', {
      formData: { willProjects: [{ procId }] },
    });
  expect(await hold('process8')).toEqual(['hejun']);
  expect(await hold('process7b')).toEqual(['hejun']);
  // Even the host is refused here: a process must either wait at a meeting station or have
  // completed one.
  expect(await hold('process6')).toEqual([]);
});

test('of an approved project, the host changes the committee and nothing else', async () => {
  const change = (name: string, fieldValue: unknown) =>
    whoMay('PUT /api/contract/releasedDocuments/updateFields?collectionName=project_basic_info', {
      searchFactors: where({ id: 'project2' }),
      fieldFactors: [{ fieldName: `content.formData.${name}`, fieldValue }],
    });
  expect(await change('judges', 'user-tangli')).toEqual(['hejun']);
  // The host may update released projects, but copyFields lists only the judges.
  expect(await change('amount', 1)).toEqual([]);
});
