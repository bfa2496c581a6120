/*
 * Shows the portfolio report of one payout at a chosen month end. Two queries run for the payout
 * and that date, one for positions and one for planned collections, and the second answer is
 * turned into an overdue list with totals. Both go together into a read-only document. Picking
 * another month changes the look-up's key and the document's, and the same date is carried along
 * to the page for late rents.
 */
import { DatePicker } from 'antd';
import { useState } from 'react';
import { Actions } from '@/components/Actions';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { businessDate } from '@/core/clock';
import { getLastMonthLastDay, getMonthLastDay, isMonthEnd } from '@/core/dateUtil';
import dayjs from '@/core/dayjs';
import { strict } from '@/core/documents';
import { withQuery } from '@/core/routing/addresses';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import { getOverdueReportList, type PlannedCollection, withTotals } from '../portfolio';

/**
 * The two fields that the link to the late rents needs; the rows as a whole go on to the document.
 */
interface Position {
  contractId: string;
  contractCode: string;
}

interface Props {
  activationUniqueId: string;
  /** Of the customer. */
  identificationNo?: unknown;
  /** The end of a month; the last one by itself. */
  period?: string;
}

/** How a payout stood when a month ended. */
export default function PortfolioReport({ activationUniqueId, identificationNo, period }: Props) {
  // A period inside a month, such as its 15th, is passed over, and the report starts at the end of
  // the month before the business date. The prop counts only at mounting; after that the picker
  // alone moves the date.
  const [reportingDate, choose] = useState(period && isMonthEnd(period) ? period : getLastMonthLastDay(businessDate()));
  const { value, ...lookUp } = useLookUp(`${activationUniqueId} ${reportingDate}`, async () => {
    const kvMap = { '$$:activationUniqueId': activationUniqueId, '$$:reportingDate': reportingDate };
    // Neither query needs the other's answer, so they are sent together. If one rejects, the
    // look-up does too, and no half report comes out of it.
    const [portfolioLists, planned] = await Promise.all([
      strict.getDocumentsBySqlCodeAndNotPage<Position>({
        serviceName: 'contract',
        collectionName: 'contract_bookkeeping',
        configCode: 'ControllingPortfolio-reportInfos',
        bodyObject: { kvMap },
      }),
      strict.getDocumentsBySqlCodeAndNotPage<PlannedCollection>({
        serviceName: 'contract',
        collectionName: 'account_receivable',
        configCode: 'Portfolio-OverdueReport',
        bodyObject: {
          kvMap: {
            ...kvMap,
            '$$:trStr': trStr('手续费', 'Handling fee'),
            '$$:compensation': trStr('违约金', 'Compensation'),
          },
        },
      }),
    ]);
    // These names matter outside this function: the value is spread into the document's form data
    // under them.
    return { portfolioLists, overdueReport: withTotals(getOverdueReportList(planned, reportingDate)) };
  });
  // The first position alone serves the link. While the answer is awaited, or when the list is
  // empty, this is undefined and the button is left out.
  const [position] = value?.portfolioLists ?? [];
  const toCharges = ({ contractId, contractCode }: Position) =>
    navigate(withQuery('/quotationManage/overdueCalculate', { contractId, contractCode, planOverDate: reportingDate }));
  // The picker compares month ends on both sides, so the month of the business date can still be
  // chosen and later ones cannot. With the date as its key, the document is mounted anew for each
  // month instead of getting new initial data while it stands.
  return (
    <Section
      title={trStr('资产组合', 'Portfolio')}
      extra={
        <>
          <DatePicker
            picker="month"
            allowClear={false}
            prefix={trStr('报告月份', 'Month')}
            aria-label={trStr('报告月份', 'Month')}
            value={dayjs(reportingDate)}
            disabledDate={(day) => getMonthLastDay(day) > getMonthLastDay(businessDate())}
            onChange={(month) => month && choose(getMonthLastDay(month))}
          />
          {position && (
            <Actions actions={[{ text: trStr('逾期计算', 'Late rents'), onClick: () => toCharges(position) }]} />
          )}
        </>
      }
    >
      {value ? (
        <SysDocument
          key={reportingDate}
          code="portfolio"
          serviceName="contract"
          initFormData={{ identificationNo, reportingDate, ...value }}
          readonlyPage
          hideButtons
        />
      ) : (
        <Unanswered {...lookUp} rows={6} />
      )}
    </Section>
  );
}
