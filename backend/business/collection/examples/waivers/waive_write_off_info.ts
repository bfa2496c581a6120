/*
 * Example of a write-off for which money is still awaited and posting has not been asked for. It
 * holds one loan as a row and no guarantees.
 */
import { written } from '@backend/story/records';

/**
 * The id of the activation fills three fields, so a row can be found by whichever of them a reader
 * uses. Rows start without a tick.
 */
const loan = (activationUniqueId: string, contractCode: string, loanNum: string, openAmount: number) => ({
  ...{ id: activationUniqueId, uniqueId: activationUniqueId, activationUniqueId },
  ...{ contractCode, loanNum, openAmount, select: false },
});

/**
 * Kind '2' is a write-off, so only that estimate is given. Both actual amounts are 0, in keeping
 * with the one loan not being ticked.
 */
export const examples = [
  written(
    'waiver5',
    {
      ...{ custId: 'cust1005', custName: '南京远途冷链物流有限公司', applyType: '2' },
      ...{ applyStatus: '1', entryStatus: '0', estimateWriteOffAmt: 1_800_000 },
      ...{ actualWaiveAmt: 0, actualWriteOffAmt: 0 },
      activationInfo: [loan('loan5', 'F00080005', 'FK0006', 1_751_800)],
      guaranteeInfo: [],
      remark: '设备已处置，剩余部分预计无法收回',
    },
    { by: 'makai', on: -5 },
  ),
];
