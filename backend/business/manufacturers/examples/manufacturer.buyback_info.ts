/*
 * Shows the buyback of each lent device that is marked for it, at the full amount financed.
 */
import { lent } from '@backend/story/manufacturer';
import { day, written } from '@backend/story/records';

/**
 * The id follows from the lease: lease7 would give buyback7.
 */
export const examples = lent
  .filter(({ isBoughtBack }) => isBoughtBack)
  .map(({ lease, amount }) =>
    written(
      lease.replace('lease', 'buyback'),
      {
        leaseUniqueId: lease,
        leaseCommitId: `${lease}_1`,
        buybackDate: day(-20),
        buybackAmount: amount,
        _isValidate: true,
      },
      { by: 'chenjing', on: -20, schemaUniqueCode: 'manufacturerBuyback' },
    ),
  );
