/*
 * Shows one lender as a form. The outer component reads the address and gives the inner one the
 * key of the place, so that another key mounts it afresh with new state. The inner one holds two
 * states, a lock and the ownership, and the form can be changed only while it is unlocked and
 * owned. Loading the record settles both, and storing a new one reports its id to the place.
 */
import { useRef, useState } from 'react';
import { Page } from '@/components/Page';
import { useRecordPlace } from '@/core/routing/location';
import { openTab } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { leaveFor } from '@/core/unsaved';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { SysDocument } from '@/forms/SysDocument';

/** A lender. Its primary manager changes it, once it is in force in a new version. */
export default function FinancingCustomerPage({ location }: ScreenProps) {
  const { id, readonlyPage, isShowButton } = location.query;
  const place = useRecordPlace(location, id);
  return (
    <Lender
      key={place.key}
      id={id}
      onStored={place.onStored}
      isReadonly={readonlyPage === 'true'}
      hideButtons={isShowButton === 'false'}
    />
  );
}

interface Props {
  id?: string;
  onStored: (id: string) => void;
  /**
   * Query values arrive as text: only 'true' locks the form, and only 'false' hides the buttons.
   */
  isReadonly: boolean;
  hideButtons: boolean;
}

function Lender({ id, onStored, isReadonly, hideButtons }: Props) {
  const page = useRef<FormPageHandle>(null);
  const [isLocked, lock] = useState(isReadonly);
  // A new lender belongs to whoever enters it. With an id the form stays readonly until onLoaded
  // has compared the manager.
  const [isOwn, setOwn] = useState(!id);
  return (
    <SysDocument
      ref={page}
      code="financingCustomer"
      serviceName="financing"
      id={id}
      readonlyPage={isLocked || !isOwn}
      hideButtons={hideButtons}
      updateReadonlyPage={lock}
      // However somebody came here: others only look at it, and what is in force is changed in a new version.
      onLoaded={({ state }) => {
        const { primaryMG } = state.currentFormData;
        setOwn(!state.id || primaryMG === signedInUser().currentUser?.id);
        if (state.auditFormData?.status === 'RELEASE') lock(true);
      }}
      onDataCreate={(stored) => onStored(stored.id)}
      offered={{ isOwn }}
      buttonOnClick={{
        // The id is read at the click, not while rendering.
        openVersions: () => openTab('/business/financing/CustomerManage/inforVersions', { id: page.current?.state.id }),
      }}
      frame={({ head, form }) => (
        <Page
          {...head}
          actions={[
            {
              text: trStr('返回', 'Back'),
              onClick: () => leaveFor('/business/financing/CustomerManage/CustomerQuery'),
            },
          ]}
        >
          {form}
        </Page>
      )}
    />
  );
}
