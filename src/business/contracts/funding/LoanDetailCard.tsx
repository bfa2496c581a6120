/*
 * Looks up the purchases and the paid loans of a main contract and shows them grouped by supplier.
 * LoanDetailCard does the asking and passes both lists to SupplierLoanSummary, which has
 * fundingBySupplier match loans to purchases and draws one section for each supplier. Amounts and
 * standing are worked out there, so the components here just format them.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { StateMark } from '@/components/StateMark';
import { InnerTable } from '@/components/table/InnerTable';
import { strict } from '@/core/documents';
import { formatAmountByScale } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { storedQuery } from '@/engine/rules/otherDocuments';
import styles from './funding.module.css';
import { fundingBySupplier, type PaidLoan, type Purchase, type SupplierFunding, standingOf } from './suppliers';

/** How far the purchases of a main contract have been paid. */
export function LoanDetailCard({ mainContractUniqueId }: { mainContractUniqueId: string }) {
  // The contract id is the key of the look-up. If either query throws, there is no value and
  // Unanswered is rendered with what the look-up returned.
  const funding = useLookUp(mainContractUniqueId, async () => {
    // Runs a stored query on one archive collection and unwraps the form data of the documents
    // found. The type parameter is a cast, so the fields aren't checked at run time.
    const rowsOf = async <T,>(collectionName: string, query: string) => {
      const place = { serviceName: 'archive', collectionName };
      const found = await strict.getDocumentsBySqlCodeAndNotPage(storedQuery(place, query, { mainContractUniqueId }));
      return found.map(({ content }) => content.formData as T);
    };
    const loans = await rowsOf<PaidLoan>('contract_loan_info_res', 'LoanDetailCard-loanArray');
    const purchases = await rowsOf<Purchase>('contract_accessory_info_res', 'LoanDetailCard-contractArray');
    return { loans, purchases };
  });
  // Kept apart from the summary so that the latter works on plain lists, without any look-up.
  return funding.value ? <SupplierLoanSummary {...funding.value} /> : <Unanswered {...funding} />;
}

interface Summary {
  purchases: readonly Purchase[];
  loans: readonly PaidLoan[];
}

export function SupplierLoanSummary({ purchases, loans }: Summary) {
  // Suppliers are known from purchases alone, so without purchases there would be no section to
  // draw, even if loans were found.
  if (!purchases.length) return <Nothing>{trStr('未找到对应的买卖合同', 'There is no purchase contract')}</Nothing>;
  return (
    <div className={styles.suppliers}>
      {fundingBySupplier(purchases, loans).map((one) => (
        <Supplier key={one.supplierUniqueId} {...one} />
      ))}
    </div>
  );
}

/** Whole yuan are enough here. */
const yuan = (amount: unknown) => formatAmountByScale(amount as number, 0);
/**
 * Spread into the amount columns of both tables, so that they align and format alike.
 */
const figures = { align: 'right', width: 140, render: yuan } as const;

/**
 * The rest, totals, still holds totalLoanAmount and notLoanAmount, which is what standingOf needs.
 * The loanAmount in loanList is already this supplier's part and not the whole loan.
 */
function Supplier({ supplier, contractList, loanList, ...totals }: SupplierFunding) {
  const { kind, text } = standingOf(totals);
  const all = yuan(totals.totalContractAmount);
  // The open amount is negative when more was paid than the purchases come to: 1,600,000 paid on
  // 1,500,000 gives -100,000.
  const [paid, open] = [yuan(totals.totalLoanAmount), yuan(totals.notLoanAmount)];
  return (
    <section className={styles.supplier}>
      <header>
        <h2>{supplier}</h2>
        <StateMark kind={kind}>{trStr(...text)}</StateMark>
      </header>
      <h3>{trStr(`买卖合同列表：合计${all}元`, `Purchase contracts: ${all} yuan`)}</h3>
      <InnerTable<Purchase>
        rowKey="accessoryCode"
        dataSource={contractList}
        columns={[
          { title: trStr('合同编号', 'Contract no.'), dataIndex: 'accessoryCode' },
          { title: trStr('合同金额', 'Amount'), dataIndex: 'accessoryContractCount', ...figures },
        ]}
      />
      <h3>
        {trStr(`放款列表：已放款${paid}元，未放款：${open}元`, `Payments: ${paid} yuan paid, ${open} yuan to come`)}
      </h3>
      {loanList.length ? (
        <InnerTable<PaidLoan>
          rowKey="loanNum"
          dataSource={loanList}
          columns={[
            { title: trStr('放款日期', 'Paid out on'), dataIndex: 'estimateLoanDate', width: 120 },
            { title: trStr('放款编号', 'Payment no.'), dataIndex: 'loanNum' },
            { title: trStr('放款金额', 'Amount'), dataIndex: 'loanAmount', ...figures },
          ]}
        />
      ) : (
        <p>{trStr('未查到放款信息', 'Nothing was paid yet')}</p>
      )}
    </section>
  );
}
