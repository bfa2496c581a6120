/*
 * Checks how posts are proposed, kept or replaced as the total changes, when submitting is
 * refused, and how the chosen Rating Authority is read from form values. The first test is one
 * sequence over shared stored choices: what postsToBegin writes for 'other' is what the submit
 * checks read later. The second works on plain values.
 */
import { expect, test } from 'vitest';
import { strict } from '@/core/documents';
import { startServer } from '@/testing';
import { hasNone, hasSeveral, holderIn, POSTS, postChecks, postsToBegin } from './approvalPosts';

startServer();

/**
 * A chosen Rating Authority row unless `more` overrides it.
 */
const post = (approver: string, more = {}) => ({ post: 'Rating Authority', approver, choosed: true, ...more });

test('posts are proposed by amount, and anew when the amount has changed', async () => {
  const holders = (posts?: readonly { post: string; approver: string }[]) =>
    posts?.filter((one) => one.post === 'Rating Authority').map(({ approver }) => approver);
  expect(holders(await postsToBegin(undefined, '4000000'))).toEqual(['user-hejun']);

  const store = (id: string, totalCreditAmount: number | null) =>
    strict.createDocuments({
      ...POSTS,
      documents: [{ id, uniqueId: id, content: { formData: { approvePosts: [post('x')], totalCreditAmount } } }],
    });
  // A stored null amount reads as 0, which counts as no earlier amount, so 'none' is kept below
  // whatever the total is.
  await Promise.all([store('same', 5_000_000), store('other', 5_000_000), store('none', null)]);
  expect(await postsToBegin('same', '5000000.00')).toBeUndefined();
  expect(await postsToBegin('none', 5_000_000)).toBeUndefined();
  expect(holders(await postsToBegin('other', 6_000_000))).toEqual(['user-hejun', 'user-tangli']);
  const stored = await strict.getDocumentByUniqueId({ ...POSTS, id: 'other' });
  expect(stored?.content.formData).toMatchObject({ totalCreditAmount: 6_000_000 });
  // New proposals come with choosed false, so replacing the list also drops the earlier choice of
  // 'x'.
  expect(hasNone(stored?.content.formData ?? {})).toBe(true);

  const submitted = (annualApproverPostUniqueId: string, totalCreditAmount: number) =>
    postChecks.beforeOperation?.({
      operation: { applicationDefinitionEntity: { id: 'submit' } },
      context: async () => ({ annualApproverPostUniqueId, totalCreditAmount }),
    } as never);
  expect(await submitted('same', 5_000_000)).toBeUndefined();
  expect(await submitted('same', 5_000_000.01)).toHaveProperty('refuse');
  // The amount matches by now, since postsToBegin stored 6,000,000; the refusal comes from nobody
  // being chosen.
  expect(await submitted('other', 6_000_000)).toHaveProperty('refuse');
});

test('one authority decides on ratings, alone or with somebody', () => {
  const others = { ...post('z'), post: 'Risk Authority Holder' };
  expect(hasSeveral({ approvePosts: [post('a'), post('b')] })).toBe(true);
  // Rows of other posts and rows not ticked don't count, which leaves only 'a'.
  expect(hasSeveral({ approvePosts: [post('a'), others, post('b', { choosed: false })] })).toBe(false);
  expect(holderIn({ approvePosts: [others, post('a', { joinApprover: 'b' })] })).toBe('a,b');
  expect(holderIn({ approvePosts: [post('a', { joinApprover: '' })] })).toBe('a');
  expect(holderIn({ approvePosts: [others] })).toBeUndefined();
});
