import { DatePicker } from 'antd';
import { useState } from 'react';
import { Actions } from '@/components/Actions';
import { Field, Fields } from '@/components/Fields';
import { type FigureColumn, FigureTable } from '@/components/FigureTable';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { businessDate } from '@/core/clock';
import { getLastMonthLastDay, getMonthLastDay, isMonthEnd } from '@/core/dateUtil';
import dayjs from '@/core/dayjs';
import { strict } from '@/core/documents';
import { formatAmount } from '@/core/money';
import { withQuery } from '@/core/routing/addresses';
import { navigate } from '@/core/routing/navigation';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { getOverdueReportList, type PlannedCollection, type ReportLine, totalsOf } from '../portfolio';

interface Position {
  contractId: string;
  contractCode: string;
  remainingPrincipal: number;
  accruedInterest: number;
  loanAmount: number;
  unfunded: number;
  endDate: string;
}

const SERVICE = { serviceName: 'contract' };

interface Props {
  activationUniqueId: string;
  /** The end of a month; the last one by itself. */
  period?: string;
}

/** How a payout stood when a month ended. */
export default function PortfolioReport({ activationUniqueId, period }: Props) {
  const [date, choose] = useState(period && isMonthEnd(period) ? period : getLastMonthLastDay(businessDate()));
  const { value, ...lookUp } = useLookUp(`${activationUniqueId} ${date}`, async () => {
    const kvMap = { '$$:activationUniqueId': activationUniqueId, '$$:reportingDate': date };
    const [positions, planned, ranges] = await Promise.all([
      strict.getDocumentsBySqlCodeAndNotPage<Position>({
        ...SERVICE,
        collectionName: 'contract_bookkeeping',
        configCode: 'ControllingPortfolio-reportInfos',
        bodyObject: { kvMap },
      }),
      strict.getDocumentsBySqlCodeAndNotPage<PlannedCollection>({
        ...SERVICE,
        collectionName: 'account_receivable',
        configCode: 'Portfolio-OverdueReport',
        bodyObject: { kvMap: { ...kvMap, '$$:trStr': trStr('手续费', 'Handling fee') } },
      }),
      dispatch({ type: 'params/getParamItems', paramCode: 'overdueRange' }),
    ]);
    const rangeOf = (code: string) => trStr(ranges.find((one) => one.name === code)?.title) ?? code;
    const lines = getOverdueReportList(planned, date);
    return {
      position: positions[0],
      lines: lines.map((line) => ({ ...line, longesOverdueBucket: rangeOf(line.longesOverdueBucket) })),
    };
  });
  const { position, lines = [] } = value ?? {};
  const toCharges = () =>
    position &&
    navigate(
      withQuery('/quotationManage/overdueCalculate', {
        contractId: position.contractId,
        contractCode: position.contractCode,
        planOverDate: date,
      }),
    );
  return (
    <>
      <Section
        title={trStr('资产组合', 'Portfolio')}
        extra={
          <DatePicker
            picker="month"
            allowClear={false}
            prefix={trStr('报告月份', 'Month')}
            aria-label={trStr('报告月份', 'Month')}
            value={dayjs(date)}
            disabledDate={(day) => getMonthLastDay(day) > getMonthLastDay(businessDate())}
            onChange={(month) => month && choose(getMonthLastDay(month))}
          />
        }
      >
        {!value ? (
          <Unanswered {...lookUp} rows={2} />
        ) : position ? (
          <Fields>
            <Field label={trStr('报告日期', 'Report date')} text={date} />
            <Field label={trStr('放款金额', 'Paid out')} text={formatAmount(position.loanAmount)} isNumber />
            <Field
              label={trStr('剩余本金', 'Principal left')}
              text={formatAmount(position.remainingPrincipal)}
              isNumber
            />
            <Field label={trStr('到期日', 'Ends on')} text={position.endDate} />
            <Field
              label={trStr('应计利息', 'Accrued interest')}
              text={formatAmount(position.accruedInterest)}
              isNumber
            />
            <Field label={trStr('未放款金额', 'Not paid out yet')} text={formatAmount(position.unfunded)} isNumber />
          </Fields>
        ) : (
          trStr('该日尚未放款，或已结清', 'Not paid out by then, or repaid already')
        )}
      </Section>
      {value && (
        <Section
          title={trStr('逾期报告', 'Late payments')}
          extra={position && <Actions actions={[{ text: trStr('逾期计算', 'Late rents'), onClick: toCharges }]} />}
        >
          <FigureTable
            label={trStr('逾期报告', 'Late payments')}
            columns={columns()}
            rows={lines}
            totals={totalsOf(lines)}
            empty={trStr('没有应收款', 'Nothing is due')}
          />
        </Section>
      )}
    </>
  );
}

const columns = (): FigureColumn<ReportLine>[] => [
  { field: 'term', title: trStr('期次', 'Term'), isText: true },
  { field: 'planCollectDate', title: trStr('计划收款日', 'Due'), isText: true, isMain: true },
  { field: 'planCollectAmount', title: trStr('计划收款金额', 'Amount due') },
  { field: 'thisCollectDate', title: trStr('收款日期', 'Collected on'), isText: true },
  { field: 'thisCollectAmount', title: trStr('收款金额', 'Collected'), isMain: true },
  { field: 'overduePayment', title: trStr('逾期未还金额', 'Still open'), isMain: true },
  { field: 'overdueDays', title: trStr('逾期天数', 'Days late'), isCount: true },
  { field: 'longesOverdueBucket', title: trStr('逾期区间', 'Range'), isText: true },
];
