import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { type Earlier, faultOfEarlier, faultOfStatus, NO_TERM } from './settlement';

const RECEIVABLES = { serviceName: 'rent', collectionName: 'account_receivable' };

/** Whether a loan may end with this term: all before it must be paid. The user is told why it may not. */
export async function checkPay(row: { payStatus?: unknown; term?: unknown; content?: unknown } = {}): Promise<boolean> {
  const { loanId } = (row.content ?? {}) as { loanId?: string };
  const readEarlier = async () => {
    const asked = storedQuery(RECEIVABLES, 'PrePayment', { loanId, term: row.term });
    const [earlier] = await strict.getDocumentsBySqlCodeAndNotPage<Earlier>(asked);
    return earlier;
  };
  try {
    const fault = loanId ? (faultOfStatus(row.payStatus) ?? faultOfEarlier(await readEarlier())) : NO_TERM;
    if (fault) message.warning(trStr(...fault));
    return !fault;
  } catch (failure) {
    tellFailure(failure);
    return false;
  }
}
