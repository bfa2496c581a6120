/** The remark that is printed on a bill: which agreement, payment and term it is for, and what was agreed besides. */
import { type FormValues, strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { BILLED, type Due } from './records';

type Remarked = Pick<
  Due,
  'paymentType' | 'term' | 'singleFactorProtocolCode' | 'activationNo' | 'planCollectDate' | 'collectedDate'
>;

const termLabel = (term = 0) => `R${String(term).padStart(2, '0')}`;
const LABELS: Readonly<Record<string, readonly [string, string]>> = {
  [BILLED.leaseCharge]: ['手续费', 'Handling fee'],
  [BILLED.discount]: ['销售折扣', 'Sales discount'],
  [BILLED.factoringCharge]: ['保理费', 'Factoring fee'],
  [BILLED.compensation]: ['违约金', 'Compensation'],
  [BILLED.deposit]: ['保证金', 'Deposit'],
};

export function remarkFor(row: Remarked, adjustment = ''): string {
  const { paymentType, term, singleFactorProtocolCode = '', activationNo = '', planCollectDate, collectedDate } = row;
  const label = LABELS[paymentType];
  // A late charge belongs to the day on which it was paid.
  const what =
    paymentType === BILLED.lateCharge
      ? [collectedDate].filter(Boolean)
      : [label ? trStr(...label) : termLabel(term), planCollectDate];
  return [[`${singleFactorProtocolCode}/${activationNo}`, ...what].join('-'), adjustment].filter(Boolean).join('/');
}

const ADJUSTED = { collectionName: 'bill_remark_adjust', serviceName: 'contract' } as const;

/** With the text that was agreed for this kind of amount. Receipts for deposits only name the agreement. */
export async function readRemark(row: Remarked): Promise<string> {
  const { paymentType, singleFactorProtocolCode = '', activationNo = '' } = row;
  if (paymentType === BILLED.deposit) return singleFactorProtocolCode;
  const isPrincipal = paymentType === BILLED.principal;
  const [found] = await strict.getDocumentsBySqlCodeAndNotPage<FormValues>({
    ...ADJUSTED,
    configCode: isPrincipal ? 'InvoiceManage-adjustObject01' : 'InvoiceManage-adjustObject',
    bodyObject: {
      kvMap: {
        '$$:remark1': singleFactorProtocolCode,
        '$$:remark2': activationNo,
        ...(!isPrincipal && { '$$:paymentType': paymentType }),
      },
    },
  });
  return remarkFor(row, String(found?.adjustRemark ?? ''));
}
