/*
 * Shows one withdrawal, but first finds the contract under which it is drawn. The lookup asks
 * contractFor, and Drawn is mounted only once there is a contract, so that its form and its checks
 * can count on one. Saving, releasing and the readonly state come from useFinancingRecord, which
 * contracts use as well; this code adds what the form takes over from the contract, and the tab of
 * the schedule.
 */
import { ScheduleTable } from '@/business/schedules';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { RecordPage } from '@/lists/RecordPage';
import { restOfContract } from '../amounts';
import { withdrawalValidate } from '../planChecks';
import { STAGE } from '../quotationFactor';
import { CONTRACT, type ContractDocument, METHOD, WITHDRAWAL } from '../records';
import { FINANCING } from '../scheduleKinds';
import { SCHEDULE, scheduleTab } from './following';
import { type FinancingRecordProps, useFinancingRecord } from './useRecord';

interface Props extends FinancingRecordProps {
  /** The contract in force under which money is drawn; a stored withdrawal names its own. */
  contractId?: string;
}

/** Money that the firm draws under a contract, with its plan and its schedule. */
export function WithdrawalRecord({ contractId, ...props }: Props) {
  const { id } = props;
  // A new withdrawal stays on the screen when it is stored, and with it what was read.
  const found = useLookUp(contractId ?? id ?? '', () => contractFor(contractId, id));
  // Waiting and failure end here, so that a missing value below means one thing: no contract was
  // named, or none of that id is released.
  if (found.isLoading || found.hasFailed) return <Unanswered {...found} />;
  if (!found.value) {
    return <Nothing>{trStr('请先选择已生效的融资合同', 'Please choose a contract in force first')}</Nothing>;
  }
  return <Drawn {...props} contract={found.value} />;
}

/**
 * A given contractId wins, and the withdrawal isn't read at all. With only an id, the stored
 * withdrawal is read for the contractId in its form data.
 */
async function contractFor(contractId: string | undefined, id: string | undefined) {
  const own = contractId ? undefined : id && (await strict.getDocumentByUniqueId({ ...WITHDRAWAL, id }));
  // An empty id leaves an empty string in own; without the turn to undefined, reading formData of
  // its missing content would throw.
  const named = contractId ?? (own || undefined)?.content.formData.contractId;
  return named ? strict.getReleasedDocumentByUniqueId({ ...CONTRACT, id: named }) : undefined;
}

function Drawn({ contract, ...props }: FinancingRecordProps & { contract: ContractDocument }) {
  const record = useFinancingRecord(WITHDRAWAL, props);
  const { isReadonly, show } = record;
  const { principalPayWay, dueDate, financingCustName, financingCustEnName } = contract.content.formData;
  const contractId = contract.uniqueId;
  return (
    <RecordPage
      {...record.page}
      relation="financingWithdrawprincipalRelation"
      readonly={isReadonly}
      form={{
        ...record.form,
        refData: { contract, readonlyPage: isReadonly },
        offered: { onRelease: record.release, mayRelease: record.mayRelease },
        // The checks of the plan go by them, too.
        appendData: { contractId, algTemplate: principalPayWay, dueDate, financingCustName, financingCustEnName },
        validate: withdrawalValidate,
        // The remaining amount isn't awaited, so that it doesn't hold up the loading. The
        // withdrawal's own id goes along as the one to except.
        onLoaded: (page) => {
          void show(page, 'finanContractRemainAmount', (id) => restOfContract(contractId, id));
          return record.noteLoaded(page);
        },
      }}
      arrange={(children) => [scheduleTab(), ...children]}
      tabs={{
        // Exactly one of the two ways is open: with the manual method the schedule is imported,
        // with any other it is generated.
        [SCHEDULE]: ({ id, formData }) => (
          <ScheduleTable
            kind={FINANCING}
            id={id}
            collectionName={WITHDRAWAL.collectionName}
            flowType={STAGE.withdrawal}
            custName={formData.withdrawalCode as string | undefined}
            readonlyPage={isReadonly}
            ways={{
              isGenerated: formData.algTemplate !== METHOD.manual,
              isImported: formData.algTemplate === METHOD.manual,
            }}
            decidesUnit
            {...props.guide}
          />
        ),
        financingRepaid: { readonlyPage: true, hideSelection: true },
      }}
    />
  );
}
