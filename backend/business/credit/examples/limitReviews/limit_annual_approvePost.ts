import { userId, written } from '@backend/story/records';

/** Who approves the rating of deal 2, whose limit is under review. */
export const examples = [
  written(
    'posts2',
    {
      applyId: 'apply2',
      totalCreditAmount: 9_600_000,
      approvePosts: [
        { id: 'posts2row0', post: 'Rating Authority', approver: userId('hejun'), choosed: true },
        {
          id: 'posts2row1',
          post: 'Rating Authority',
          approver: userId('tangli'),
          joinApprover: userId('hejun'),
          choosed: false,
        },
      ],
    },
    { by: 'lina', on: -4, schemaUniqueCode: 'annualApprovePost' },
  ),
];
