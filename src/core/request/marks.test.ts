/*
 * Sends creations and updates to a backend started for these tests, loses some answers on purpose,
 * and judges mostly by the rows left in the store whether a repeated write was taken for the same
 * one. The notes about lost writes are module state that outlasts a single test; emptying the
 * collection doesn't clear them. Within a test the order of calls matters, since an answer or its
 * loss decides which mark the next write bears.
 */
import { rules } from '@backend/server/collectionRules';
import { withFields } from '@backend/store/versions';
import { beforeEach, expect, test } from 'vitest';
import { strict } from '@/core/documents';
import { startServer } from '@/testing';
import { QUIET, reasonOf, strictRequest } from './index';

const server = startServer();
const COLLECTION = 'marked';
const names = () => server.backend.store.all(COLLECTION).map(({ content }) => content.formData.name);
const lose = (method: string, how: object = { drop: true }) =>
  server.backend.fail({ path: '/document$', method, after: true, times: 1, ...how });

beforeEach(() => {
  const { store } = server.backend;
  store.remove(
    COLLECTION,
    store.all(COLLECTION).map(({ id }) => id),
  );
});

const create = (name: string, once?: object) =>
  strict.createDocument(
    { schema: { content: { collectionName: COLLECTION } }, content: { formData: { name } }, serviceName: 'archive' },
    { ...QUIET, once },
  );

test('the next try of a write whose answer was lost makes nothing new, an equal one that follows does', async () => {
  await lose('POST');
  expect(reasonOf(await create('row').catch((failure) => failure))).toContain('可能已经完成');
  await create('row');
  expect(names()).toEqual(['row']);
  // The answer to the second try has ended the mark, so this equal content gets a new one and
  // makes a second row.
  await create('row');
  expect(names()).toEqual(['row', 'row']);
  // A gateway that gave up waiting is no answer, a refusal is one.
  await lose('POST', { status: 504 });
  await expect(create('slow')).rejects.toMatchObject({ status: 504 });
  await create('slow');
  expect(names()).toEqual(['row', 'row', 'slow']);
});

test('what a page creates is there once, with its newest content', async () => {
  const page = {};
  await server.backend.fail({ path: `collectionName=${COLLECTION}`, status: 422, times: 1 });
  await expect(create('refused', page)).rejects.toThrow();
  await lose('POST');
  await expect(create('lost', page)).rejects.toMatchObject({ kind: 'offline' });
  // The third try finds the row that the lost POST made and brings its own content by a PUT, which
  // is the request lost here. Once the fourth has succeeded, the page is free for another
  // creation, and the fifth makes a second row.
  await lose('PUT');
  await expect(create('found and lost again', page)).rejects.toMatchObject({ kind: 'offline' });
  await create('found again', page);
  await create('another one', page);
  expect(names()).toEqual(['found again', 'another one']);
});

test('a number that the server gave a document stays, although the answer with it was lost', async () => {
  const { store } = server.backend;
  rules[COLLECTION] = {
    write: 'staff',
    onChange({ before, now }) {
      if (now && !before) store.put(COLLECTION, withFields(now, { number: 7 }));
    },
  };
  const page = {};
  await lose('POST');
  await expect(create('lost', page)).rejects.toMatchObject({ kind: 'offline' });
  // The content sent holds no number, and the rule above gives one only where no state came
  // before, so the 7 must come from the row of the lost creation.
  expect((await create('changed', page)).content.formData).toEqual({ name: 'changed', number: 7 });
  delete rules[COLLECTION];
});

test('a value that is set again after another one is no repeated try', async () => {
  const { id } = await create('first');
  const set = (name: string, once?: string) =>
    strictRequest(`/api/archive/document?id=${id}&collectionName=${COLLECTION}`, {
      ...QUIET,
      once,
      method: 'PUT',
      body: { formData: { name } },
    });
  await lose('PUT');
  await expect(set('second')).rejects.toMatchObject({ kind: 'offline' });
  // This success on the same address ends the mark of the lost `second`. With that mark the next
  // call would count as a repeat, and the row would stay `third`.
  await set('third');
  await set('second');
  expect(names()).toEqual(['second']);

  // So it is with a task that was sent on, recalled, and is sent on again.
  await lose('PUT');
  await expect(set('sent', 'submit task')).rejects.toMatchObject({ kind: 'offline' });
  // Where `once` is a string, the success of one operation ends the lost marks of the others, so
  // the second `submit task` is a new write.
  await set('recalled', 'recall process');
  await set('sent', 'submit task');
  expect(names()).toEqual(['sent']);
});

test('a write from an older state is refused and changes nothing', async () => {
  const { id, revision } = await create('first');
  const change = (name: string) =>
    strict.updateDocument(
      {
        id,
        revision,
        schema: { content: { collectionName: COLLECTION } },
        content: { formData: { name } },
        serviceName: 'archive',
      },
      QUIET,
    );
  await change('second');
  await expect(change('third')).rejects.toMatchObject({ kind: 'refused', status: 412 });
  expect(names()).toEqual(['second']);
});
