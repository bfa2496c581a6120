/** What the contracts in force have taken up of their limits: they give it back when they are voided. */
import { contracts } from '@backend/story/deals';

export const examples = contracts.map(({ id, limit, amount }) => ({ id, limitId: limit, amount }));
