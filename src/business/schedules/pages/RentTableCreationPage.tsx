/*
 * Opens the schedule of one record, named by id and collection in the address. A single lookup
 * reads the record's own form data and then derives the terms, and both tabs draw from that
 * answer. Rights to change are worked out here and handed down to the repayment tab.
 */
import { useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { PageTabs } from '@/components/PageTabs';
import { formatAmount } from '@/core/money';
import type { ScreenProps } from '@/core/routing/routes';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { queryQuotation } from '../rent';
import RepaymentPlan from '../view/RepaymentPlan';
import { kindOfTerms } from '../view/scheduleKinds';
import { LOANS, termsOf } from '../view/terms';
import YieldView from '../view/YieldView';

/**
 * One shape covers several collections, so all fields are optional and the heading falls back from
 * loan fields to contract fields and then to the id.
 */
interface Terms {
  custName?: string;
  ContractCode?: string;
  loanNum?: string;
  principal?: number;
  loanAmount?: number;
  contractId?: string;
}

const OPERATIONS = ['OP', 'OPTL', 'admin'];

/** The schedule of any contract, loan or quotation of a limit: "?id=loan1&collectionName=contract_loan_info". */
export default function RentTableCreationPage({ location: { query } }: ScreenProps) {
  const { id = '', collectionName = 'quotation_collection', readonlyPage } = query;
  const [open, setOpen] = useState('plan');
  // The key holds the collection as well as the id, so equal ids in two collections count as
  // different lookups.
  const found = useLookUp(id ? `${collectionName} ${id}` : undefined, async () => {
    const own = (await queryQuotation({ id, collectionName }))?.content.formData as Terms | undefined;
    // An unknown record ends here as undefined, before termsOf is asked, and leads to the "no such
    // record" text.
    return own && { own, record: await termsOf(own, collectionName) };
  });
  if (found.isLoading || found.hasFailed) return <Unanswered {...found} />;
  if (!found.value) return <Nothing>{trStr('没有该记录', 'There is no such record')}</Nothing>;
  const { own, record } = found.value;
  // Operations keep the terms of what was signed; a loan changes by a process.
  const isOperations = signedInUser().userRole?.some(({ code = '' }) => OPERATIONS.includes(code));
  // Any one reason locks the page. A collection beginning with "contract_" stays open to a user
  // with one of the OPERATIONS roles, unless it is LOANS, which is read-only for everybody.
  const isReadonly =
    readonlyPage === 'true' || collectionName === LOANS || (collectionName.startsWith('contract_') && !isOperations);
  // The kind comes from the derived terms, not from the record's own form data.
  const source = { id, collectionName, contractId: own.contractId, kind: kindOfTerms(record) };
  return (
    <Page
      name={own.custName || trStr('还款计划', 'Repayment')}
      facts={[
        [trStr('编号', 'No.'), own.loanNum ?? own.ContractCode ?? id],
        [trStr('金额', 'Amount'), formatAmount(own.loanAmount ?? own.principal)],
      ]}
      parts={
        <PageTabs
          tabs={[
            { key: 'plan', text: trStr('还款计划', 'Repayment') },
            { key: 'yields', text: trStr('现金流', 'Cash flow') },
          ]}
          open={open}
          onOpen={setOpen}
        />
      }
    >
      {open === 'plan' ? (
        <RepaymentPlan {...source} record={record} readonlyPage={isReadonly} custName={own.custName} />
      ) : (
        <YieldView {...source} />
      )}
    </Page>
  );
}
