/** What the drawdowns that nobody has approved yet have taken up: they give it back when they are refused. */
import { drawdowns } from '@backend/story/deals';

export const examples = drawdowns.map(({ id, limit, amount }) => ({ id, limitId: limit, amount }));
