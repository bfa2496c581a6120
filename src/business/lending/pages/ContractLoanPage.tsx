import { FileTextOutlined } from '@ant-design/icons';
import { useState } from 'react';
import { AGREED, openPlans, PlanTable, RENTS, ScheduleTable, SEGMENTS } from '@/business/schedules';
import { Actions } from '@/components/Actions';
import { Field, Fields } from '@/components/Fields';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { PageTabs } from '@/components/PageTabs';
import { Section } from '@/components/Section';
import { type FormValues, strict, whereForm } from '@/core/documents';
import { numFormat } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import { SysDocument } from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { contractOf } from '../papers';
import { previewContract } from '../preview';

const serviceName = 'contract';
const LOANS = 'contract_loan_info';

interface PaidLoan {
  id: string;
  commitId: string;
  loan: FormValues;
  /** By which its rent has started. */
  start?: FormValues;
}

/** Each loan as it was released, in the order in which they were paid out. */
async function loansOf({ loanNumsCommitId }: FormValues): Promise<PaidLoan[]> {
  const found = await Promise.all(
    listIn<string>(loanNumsCommitId).map(async (commitId) => {
      const loan = await strict.getDocumentByCommitId({ serviceName, collectionName: LOANS, commitId });
      if (!loan?.content?.formData) return [];
      const { uniqueId, content } = loan;
      const payLoad = {
        ...{ serviceName, collectionName: 'contract_startingRent_info' },
        searchFactors: whereForm({ loanUniqueId: uniqueId }),
      };
      const [start] = uniqueId ? await strict.getReleasedDocumentsByCondition({ payLoad }) : [];
      return [{ id: uniqueId, commitId, loan: content.formData, start: start?.content.formData }];
    }),
  );
  return found.flat();
}

/** The contract on which money is asked for, with what was paid out on it before. */
export default function ContractLoanPage(place: UnitPlace) {
  const { context, guide } = useUnit(place);
  const { contractId, contractUniqueId, projectUniqueId, projectName } = context.value ?? {};
  const id = String(contractUniqueId ?? contractId ?? '');
  const known = useLookUp(context.value && id, async () => {
    const contract = await contractOf({ contractId: id });
    return { contract, loans: contract ? await loansOf(contract) : [] };
  });
  const [chosen, open] = useState('contract');
  if (!known.value) return <Unanswered {...(context.value ? known : context)} />;
  const { contract, loans } = known.value;
  if (!contract) return <Nothing>{trStr('没有找到合同', 'The contract was not found')}</Nothing>;

  const plans = openPlans(contract);
  const tabs = [
    { key: 'contract', text: trStr('合同信息', 'Contract') },
    ...(plans.length ? [{ key: 'plan', text: trStr('约定明细', 'Agreed') }] : []),
    ...loans.map(({ id, loan }) => ({ key: id, text: trStr(`借据 ${loan.loanNum}`, `Loan ${loan.loanNum}`) })),
  ];
  const loan = loans.find((one) => one.id === chosen);
  const ofContract = { id, collectionName: 'contract_main_info', record: contract, readonlyPage: true };
  const preview = () =>
    previewContract({
      ...{ props: place, uniqueId: id, service: 'contract' },
      more: { projectUniqueId, projectName, complete: 'true' },
    });
  return (
    <>
      <PageTabs
        isInBody
        tabs={tabs}
        open={chosen}
        onOpen={open}
        actions={
          <Actions actions={[{ text: trStr('合同预览', 'Preview'), icon: <FileTextOutlined />, onClick: preview }]} />
        }
      />
      <div hidden={chosen !== 'contract'}>
        <SysDocument code="DirectContract" serviceName={serviceName} id={id} readonlyPage hideButtons {...guide} />
      </div>
      {chosen === 'plan' &&
        plans.map((plan) =>
          plan === 'agreed' ? (
            <PlanTable key={plan} kind={AGREED} {...ofContract} />
          ) : (
            <PlanTable key={plan} kind={SEGMENTS} {...ofContract} />
          ),
        )}
      {loan && <LoanPart key={loan.id} {...loan} />}
    </>
  );
}

function LoanPart({ id, commitId, loan, start }: PaidLoan) {
  return (
    <>
      <Section>
        <Fields>
          <Field label={trStr('放款金额', 'Paid out')} text={numFormat(loan.loanAmount)} isNumber />
          <Field label={trStr('放款日期', 'Paid out on')} text={String(loan.actualLoanDate ?? '')} />
          <Field
            label={trStr('起租日', 'Rent starts on')}
            text={String(start?.onHireStartDate ?? loan.onHireStartDate ?? '')}
          />
        </Fields>
      </Section>
      <ScheduleTable kind={RENTS} id={id} commitId={commitId} collectionName={LOANS} readonlyPage />
    </>
  );
}
