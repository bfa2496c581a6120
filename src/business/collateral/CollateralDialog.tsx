import { Unanswered, useLookUp } from '@/components/lookUp';
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle, TaskGuideProps } from '@/engine/contract';
import { RecordPage } from '@/lists/RecordPage';
import { openRecordPage } from '@/lists/recordDialog';
import { type Collateral, MORTGAGE, type SecuredProject } from './records';
import { formOf, useSwitchedForm } from './switching';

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
  const first = useLookUp(id ?? '', async () => ({ code: await formOf(collateral) }));
  const switched = useSwitchedForm();
  if (!first.value) return <Unanswered {...first} />;
  const { code } = first.value;
  return (
    <RecordPage
      ref={page}
      relation="collateralSchemaRelation"
      service="assets"
      id={id}
      readonly={isReadonly}
      form={{
        ...(code && { code }),
        appendData: project as FormValues | undefined,
        onDataCreate: onSaved,
        ...switched,
        ...guide,
      }}
      arrange={(children, { formData }) => (formData.collateralWay === MORTGAGE ? children : [])}
    />
  );
}
