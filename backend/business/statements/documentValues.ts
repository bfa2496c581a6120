/** What a payment advice says. Its request names the advice; what is due stands on record. */
import type { Documents, Facts } from '@backend/office/documents';
import { unprocessable } from '@backend/server/calls';
import { NOTICE_DAYS } from '@/business/statements/noticeDate';
import { addDate } from '@/core/dateUtil';
import { readAdvice } from './advices';

/**
 * The id carries payer, date and contracts but no payment numbers, so the range from the request
 * has to go along, or dues outside it would be listed too. Each value below computes the advice
 * anew. Dues paid since still count, so the refusal comes only when none match at all.
 */
function adviceIn({ call, asked }: Facts) {
  const { uniqueId, activationNoStart: from, activationNoEnd: to } = asked;
  const advice = readAdvice(call.store, uniqueId, { from, to });
  if (!advice) throw unprocessable('该付款通知书没有应付款项 / Nothing is due by this payment advice');
  return advice;
}

const advice: Documents[string] = {
  payerName: (facts) => adviceIn(facts).custName,
  payerCode: (facts) => adviceIn(facts).custCode,
  dueOn: (facts) => adviceIn(facts).date,
  // Counted back from the due date, hence the minus sign.
  noticeOn: (facts) => addDate(adviceIn(facts).date, -NOTICE_DAYS, 'day'),
  dues: (facts) => adviceIn(facts).dues,
  total: (facts) => adviceIn(facts).total,
};

/**
 * Both names take the same values, as their templates share one text.
 */
export const documents: Documents = { paymentAdviceJson: advice, paymentAdviceJsons: advice };
