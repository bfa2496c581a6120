/** Who of operations works for the customers of a manager. */
import { userId, written } from '@backend/story/records';

export const examples = ['zhangwei', 'huangbo', 'wutong'].map((manager) =>
  written(`operations${manager}`, {
    primaryMG: userId(manager),
    serviceConfig: 'no',
    op2: userId('chenjing'),
    op3: userId('gaofei'),
  }),
);
