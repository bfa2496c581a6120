/*
 * Builds the single document that names the approvers for application apply1, turning each pair of
 * post and name into a row with its own id.
 */
import { userId, written } from '@backend/story/records';

/**
 * The risk and sales posts whose bounds in limit_credit_authority admit 10,400,000: above
 * 4,000,000, so tangli joins, but not above 30,000,000.
 */
const POSTS = [
  ['Risk Initial Reviewer', 'lina'],
  ['Sales Initiator Reviewer', 'zhoumin'],
  ['Sales Authority Holder', 'zhoumin'],
  ['Risk Authority Holder', 'hejun'],
  ['Risk Authority Holder', 'tangli'],
] as const;

/** Who was to decide on the application with which deal 1 began. */
export const examples = [
  written(
    'approvers1',
    {
      applyId: 'apply1',
      totalCreditAmount: 10_400_000,
      approvePosts: POSTS.map(([post, approver], at) => ({
        id: `approvers1row${at}`,
        post,
        approver: userId(approver),
        choosed: true,
      })),
    },
    { by: 'lina', on: -450, schemaUniqueCode: 'creditApprovePost' },
  ),
];
