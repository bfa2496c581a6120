import { useRef } from 'react';
import { Dialog } from '@/components/Dialog';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { openDialog } from '@/core/dialogs';
import type { FormValues } from '@/core/documents';
import { askToDiscard } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle, TaskGuideProps } from '@/engine/contract';
import { RecordPage } from '@/lists/RecordPage';
import styles from './collateral.module.css';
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
  void openDialog((close) => <CollateralDialog {...opened} close={() => close()} />);

function CollateralDialog({ close, ...opened }: Opened & { close: () => void }) {
  const page = useRef<FormPageHandle>(null);
  const leave = async () => {
    if (!page.current?.isUnsaved || (await askToDiscard())) close();
  };
  return (
    <Dialog
      size="full"
      open
      title={trStr('担保品', 'Collateral')}
      footer={null}
      // The second click of a double click on "add" would close it again.
      mask={{ closable: false }}
      onCancel={leave}
    >
      <div className={styles.record}>
        <CollateralRecord {...opened} page={page} />
      </div>
    </Dialog>
  );
}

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
