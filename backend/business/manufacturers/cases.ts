/*
 * Sets up one payout approval of a manufacturer that huangbo began two days ago and submitted the
 * same day.
 */
import { nameOf } from '@backend/story/customers';
import { programme } from '@backend/story/manufacturer';
import type { Case } from '@backend/story/playing';

/**
 * The application, account and charges are examples in this folder, so their ids have to be the
 * same there.
 */
export const cases: Case[] = [
  {
    id: 'process9',
    process: 'manufactureLoanApproval',
    by: 'huangbo',
    daysAgo: 2,
    context: {
      custId: programme.manufacturer,
      manufacturerId: programme.manufacturer,
      custName: nameOf(programme.manufacturer),
      projectUniqueId: programme.id,
      projectNo: 'P0009',
      projectName: programme.name,
      manufactureLoanId: 'loanapplication9',
      accountId: 'account9',
      zeroRentChargeId: 'zerorent9',
    },
    steps: [['huangbo', 'submit', 2]],
  },
];
