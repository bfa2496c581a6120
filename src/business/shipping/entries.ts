/** How chosen papers stand in a shipment. */
import type { Range } from '@/business/statements';
import type { ListRow } from '@/lists/contract';
import type { Content, Entry } from './records';

/**
 * Code A1 with number 3 gives A1/3. A falsy number is dropped together with its slash, so A1 with
 * an empty number stays A1.
 */
const agreementOf = ({ singleFactorProtocolCode = '', activationNo }: ListRow): string =>
  `${singleFactorProtocolCode}${activationNo ? `/${activationNo}` : ''}`;

/**
 * Each function turns a picked list row into the entry that the shipment keeps. The id is made
 * text so that entries can be compared with those already in the table, while the raw uniqueId or
 * rowKey stays beside it because keysOf reads the keys from there.
 */
export const ENTRIES: Readonly<Record<Content, (row: ListRow, range: Range) => Entry>> = {
  ticketInfomation: (row) => ({
    id: String(row.uniqueId),
    uniqueId: row.uniqueId,
    invoiceNumber: row.ticketNum,
    paperType: row.makeInvoiceType,
    contractCode: agreementOf(row),
    totalPaice: row.applyInvoiceMoney,
    totalAmount: row.excludingTaxAmount,
    totalAmountOf: row.vatActual,
    buyersName: row.custName as string,
    custCode: row.custId,
    dateOfIssue: row.invoiceDate,
    remark: row.remark,
    record1: row,
  }),
  // Advices alone use the range. Its bounds are stored with the entry, so that a later preview of
  // the same advice can pass them on again.
  PN: (row, { activationNoStart = '', activationNoEnd = '' }) => ({
    id: String(row.rowKey),
    rowKey: row.rowKey,
    custId: row.custId,
    custCode: row.custCode,
    custName: row.custName as string,
    accountShould: row.planCollectDate,
    repaymentAmount: row.shoouldCollectAmount,
    contractCode: row.contractCodeList,
    contractState: row.contractState,
    role: row.role,
    activationNoStart,
    activationNoEnd,
  }),
  contract: (row) => ({
    id: String(row.uniqueId),
    uniqueId: row.uniqueId,
    custCode: row.custCode,
    custName: row.custName as string,
    contractNO: row.contractCode,
    contractType: row.contractType,
  }),
};
