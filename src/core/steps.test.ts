/*
 * Runs writeInSteps against the test server, with failures armed beforehand and a mocked dialog
 * that answers at once. The steps write real documents through the strict calls, so what the store
 * holds at the end shows whether a repeated step wrote twice. The second test needs no server, as
 * its steps are mocks.
 */
import { expect, test, vi } from 'vitest';
import { startServer } from '@/testing';
import { strict } from './documents';
import { installNotices, type Notices } from './notices';
import { type Step, writeInSteps } from './steps';

const server = startServer();
const confirm = vi.fn();
installNotices({ modal: { confirm } } as unknown as Notices);
/**
 * Answers the questions in the given order, then cancels, so that a step that keeps failing can't
 * make writeInSteps ask for ever.
 */
const answers = (...given: ('onOk' | 'onCancel')[]) => {
  confirm.mockReset().mockImplementation((question) => question[given.shift() ?? 'onCancel']());
};

/**
 * Hits one request only, so a repetition gets through.
 */
const fail = (status: number, after = false) => server.backend.fail({ path: '/document$', status, after, times: 1 });
const stored = () => server.backend.store.all('steps').map(({ content }) => content.formData.name);
const create = (name: string, before?: () => Promise<void>): Step => ({
  name,
  // `before` runs again at each attempt. Handing on `how` matters: its `once` is the step itself,
  // the same for a repetition.
  async write(how) {
    await before?.();
    const schema = { content: { collectionName: 'steps' } };
    return strict.createDocument({ schema, content: { formData: { name } }, serviceName: 'archive' }, how);
  },
});

test('what fails half way is named and goes on from there, and a lost answer doubles nothing', async () => {
  await fail(422);
  // Nothing is done and nothing is in doubt, so the error passes through without a question.
  await expect(writeInSteps([create('a')])).rejects.toMatchObject({ told: false });
  expect(confirm).not.toHaveBeenCalled();

  answers('onOk', 'onCancel');
  await fail(504, true);
  // The 504 leaves "a" in doubt, so the user is asked although `done` is 0; "onOk" repeats it. "b"
  // arms its own 422 just before writing, as "a" would use it up otherwise, and "onCancel" ends
  // the run with `done` at 1.
  await expect(writeInSteps([create('a'), create('b', () => fail(422)), create('c')])).rejects.toMatchObject({
    told: true,
  });
  expect(stored()).toEqual(['a']);
  expect(confirm.mock.lastCall?.[0].content).toMatch(/^已完成：a。未完成：b、c（/);
});

test('an objection to the last step is heard before the first', async () => {
  const write = vi.fn();
  const steps = [
    { name: 'a', write },
    { name: 'b', write, check: async () => '账户已冻结' },
  ];
  // The checks of all steps run before the first write, so "a" isn't written although only "b"
  // objects.
  await expect(writeInSteps(steps)).rejects.toMatchObject({ message: '账户已冻结' });
  expect(write).not.toHaveBeenCalled();
});
