/** Contracts on which everything was paid. */
import { approval } from '@backend/workflow/definition';
import { beginFinish, demandFinish, FINISHES, settleFinish } from '../finishing';

/**
 * The steps name no units or hooks of their own, so the rules lie in three functions: beginFinish
 * at the start, demandFinish for what must hold, and settleFinish at the end.
 */
export const definitions = [
  approval({
    key: 'contractFinish',
    name: ['合同结清流程', 'End of a contract'],
    subject: { key: 'finishId', collection: FINISHES, immaterial: ['remark'] },
    unit: ['contractFinish', ['结清申请', 'Request to close'], 'contracts/Finish', 'contractFinish'],
    steps: [
      [1, ['结清申请', 'Request to close'], ['OP']],
      [2, ['运营复核', 'Check by operations'], ['OPTL']],
    ],
    keeps: { finishId: null, contractId: null },
    onStart: beginFinish,
    demands: demandFinish,
    onEnd: settleFinish,
  }),
];
