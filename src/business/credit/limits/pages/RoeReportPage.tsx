/*
 * Shows one stored ROE calculation: its result, the parameters it was asked with and the cash
 * flow. The page takes the id from the address and passes it to the view, which is exported so
 * that it can be used without the page. The view reads the record, derives the report from it and
 * shows that, or a notice and an error message when there is none.
 */
import { useEffect } from 'react';
import { Field, Fields } from '@/components/Fields';
import { type FigureColumn, FigureTable } from '@/components/FigureTable';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { strict } from '@/core/documents';
import { formatAmount, multiply, numFormat } from '@/core/money';
import { message } from '@/core/notices';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { type RoeCalculation, type RoeFlow, roeReportOf } from '../roeReport';

const REPORTS = { serviceName: 'archive', collectionName: 'prApp_report' } as const;

/** The calculation that the address names. */
export default function RoeReportPage({ location: { query } }: ScreenProps) {
  return (
    <Page name={trStr('ROE测算报告', 'Return on equity')}>
      <RoeReportView auditFormData={{ uniqueId: query.id ?? '' }} />
    </Page>
  );
}

/** How the pricing engine came to a return on equity: what it was asked, and what it answered. */
export function RoeReportView({ auditFormData: { uniqueId } }: { auditFormData: { uniqueId: string } }) {
  // An empty id still gets a key but reads nothing, so it ends as a missing report, like a record
  // from which none can be made.
  const calculation = useLookUp(uniqueId || 'none', async () => {
    const found = uniqueId ? await strict.getDocumentById<RoeCalculation>({ ...REPORTS, id: uniqueId }) : undefined;
    // Wrapped in an object to keep two cases apart: `value` is undefined while there is no answer,
    // and { report: undefined } when the answer holds no report.
    return { report: roeReportOf(found?.content) };
  });
  const isWithoutData = Boolean(calculation.value && !calculation.value.report);
  const none = trStr('此次接口调用未返回任何数据', 'This call has brought back no data');
  // Sent from an effect so that rendering again doesn't repeat the message; it stands above the
  // early returns because hooks must run in the same order at each render.
  useEffect(() => {
    if (isWithoutData) message.error(none);
  }, [isWithoutData, none]);
  if (!calculation.value) return <Unanswered {...calculation} />;
  const { report } = calculation.value;
  if (!report) return <Nothing>{none}</Nothing>;
  const { result, request, flows, fundingType } = report;
  // Takes a fraction, so 0.125 becomes 12.5 before formatting. The interest rate further down is
  // not scaled, as it is shown as a percentage already.
  const percent = (value: unknown) => (isEmptyValue(value) ? '–' : `${numFormat(multiply(value, 100), 2)}%`);
  return (
    <>
      <Section title={trStr('测算结果', 'Result')}>
        <Fields>
          <Field label="ROE" text={percent(result.ROE_RK)} isNumber />
          <Field label={trStr('资金类型', 'Funding')} text={fundingType ? trStr(fundingType) : '–'} />
          <Field label={trStr('测算编号', 'Calculation')} text={result.CALC_ID ?? '–'} />
        </Fields>
      </Section>
      <Section title={trStr('测算参数', 'What was asked')}>
        <Fields>
          <Field
            label={trStr('客户名称', 'Customer')}
            text={trStr(request.custName ?? '–', request.custEnName ?? request.custName)}
          />
          <Field
            label={trStr('融资金额', 'Amount')}
            text={isEmptyValue(request.principal) ? '–' : formatAmount(request.principal)}
            isNumber
          />
          <Field
            label={trStr('年利率（%）', 'Interest rate (%)')}
            text={isEmptyValue(request.annualInterestRate) ? '–' : numFormat(request.annualInterestRate, 4)}
            isNumber
          />
          <Field label={trStr('期限（月）', 'Months')} text={request.leasePeriod ?? '–'} isNumber />
          <Field label={trStr('评级', 'Rating')} text={request.rating ?? '–'} />
        </Fields>
      </Section>
      <Section title={trStr('现金流', 'Cash flow')}>
        <FigureTable label={trStr('现金流', 'Cash flow')} columns={columns()} rows={flows} />
      </Section>
    </>
  );
}

/**
 * A function rather than a constant, so that the titles are translated when the table is rendered
 * and not once when the module loads.
 */
const columns = (): FigureColumn<RoeFlow>[] => [
  { field: 'payDate', title: trStr('日期', 'Date'), isText: true, isMain: true },
  { field: 'principal', title: trStr('本金', 'Principal') },
  { field: 'interest', title: trStr('利息', 'Interest') },
  { field: 'cashflow', title: trStr('现金流', 'Cash flow'), isMain: true },
];
