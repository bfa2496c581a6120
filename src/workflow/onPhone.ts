/** The processes whose forms are made for a phone, too. Of the others one gives one's opinion there. */
const WHOLE = new Set([
  'newCreditApproval',
  'LimitAddition',
  'LimitAnnualReview',
  'LimitAmend',
  'specialPriceApply',
  'specialPriceApprove',
  'spriceSchema',
  'contractAccessoryProcess',
  'drawdown',
]);

/** By the name of its definition, or by the id of that. */
export const isWholeOnPhone = (process: string): boolean => WHOLE.has(process.split(':')[0] ?? '');
