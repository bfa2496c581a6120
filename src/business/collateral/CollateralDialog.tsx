import { Unanswered, useLookUp } from '@/components/lookUp';
import { type FormValues, strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle, TaskGuideProps } from '@/engine/contract';
import { RecordPage } from '@/lists/RecordPage';
import { openRecordPage } from '@/lists/recordDialog';
import { keepTypedAddress, noteAddress } from './ownerAddress';
import { type Collateral, MORTGAGE, type SecuredProject } from './records';
import { formOf, useSwitchedForm } from './switching';

const LOANS = { collectionName: 'contract_loan_info', serviceName: 'contract' } as const;

interface Opened {
  /** None begins a new one. */
  id?: string;
  /** As the list has it. */
  collateral?: Collateral;
  /** What a new one secures. */
  project?: SecuredProject;
  isReadonly?: boolean;
  guide?: TaskGuideProps;
  onSaved: () => void;
}

/** Opens a collateral in front of the screen that lists it. */
export const openCollateral = (opened: Opened): void =>
  openRecordPage(trStr('担保品', 'Collateral'), (page) => <CollateralRecord {...opened} page={page} />);

/** The collateral with what belongs to it; only mortgages have such lists. */
function CollateralRecord(props: Opened & { page: React.Ref<FormPageHandle> }) {
  const { id, collateral = {}, project, isReadonly, guide, onSaved, page } = props;
  const projectUniqueId = project?.projectUniqueId ?? collateral.projectUniqueId;
  const first = useLookUp(id ?? '', async () => ({
    code: await formOf(collateral),
    afterLoan: Boolean(
      projectUniqueId && (await strict.getReleasedDocuments({ ...LOANS, condition: { projectUniqueId } })).length,
    ),
  }));
  const switched = useSwitchedForm();
  if (!first.value) return <Unanswered {...first} />;
  const { code, afterLoan } = first.value;
  return (
    <RecordPage
      ref={page}
      relation="collateralSchemaRelation"
      service="assets"
      id={id}
      readonly={isReadonly}
      form={{
        ...(code && { code }),
        // Templates read by these names what may still change.
        refData: { afterLoan, inflow: Boolean(guide?.taskGuideData), flag: false },
        appendData: project as FormValues | undefined,
        onDataCreate: onSaved,
        ...switched,
        onLoaded: noteAddress,
        onFormChange(before, changed, form) {
          keepTypedAddress(before, changed, form);
          return switched.onFormChange?.(before, changed, form);
        },
        ...guide,
      }}
      arrange={(children, { formData }) => (formData.collateralWay === MORTGAGE ? children : [])}
    />
  );
}
