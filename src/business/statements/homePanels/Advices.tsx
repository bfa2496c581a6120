/*
 * Draws a home panel of the payments due up to the end of the current month. The panel runs a
 * stored query bounded by a date derived from the business date, and passes the answer through
 * firstOf before its rows are drawn. Opening a row starts previewAdvice without waiting for it, so
 * a rejection is caught there and handed to tellFailure.
 */
import { businessDate } from '@/core/clock';
import { getMonthLastDay } from '@/core/dateUtil';
import { strict } from '@/core/documents';
import { formatAmount } from '@/core/money';
import { tellFailure } from '@/core/request';
import { nameSeparator } from '@/core/utilsI18n';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { firstOf, RowsPanel } from '@/home/panels';
import { previewAdvice } from '../advices';
import type { Advice } from '../records';

const RECEIVABLES = { collectionName: 'account_receivable', serviceName: 'archive' } as const;

/** The letters about what a business partner has to pay until the end of the month. */
export default function Advices() {
  return (
    <RowsPanel
      title={['付款通知书', 'Payment advices']}
      more="/Collection/PaymentAdviceDebtor"
      nothing={['本月没有待付款项', 'Nothing is to be paid this month']}
      ask={async () => {
        // PaymentAdviceScreen starts its search with the same end date, so the panel and the list
        // behind its link begin with the same bound.
        const until = { 'queryFormData.collectedDateEnd': getMonthLastDay(businessDate()) };
        const question = storedQuery(RECEIVABLES, 'paymentAdviceQuery', until);
        return firstOf(await strict.getDocumentsBySqlCodeAndNotPage<Advice>(question));
      }}
      columns={[
        { title: ['合同编号', 'Contract no.'], draw: ({ contractCodeList }) => contractCodeList.join(nameSeparator()) },
        { title: ['付款日期', 'Due on'], width: 136, draw: ({ planCollectDate }) => planCollectDate },
        {
          title: ['应付金额', 'To pay'],
          width: 256,
          isNumber: true,
          // The field is spelled this way in the Advice record too, so the spelling can only
          // change in all places together.
          draw: ({ shoouldCollectAmount }) => formatAmount(shoouldCollectAmount),
        },
      ]}
      line={[1, 2]}
      open={(advice) => void previewAdvice(advice).catch(tellFailure)}
    />
  );
}
