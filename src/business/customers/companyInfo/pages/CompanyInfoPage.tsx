import { useRef, useState } from 'react';
import { Page } from '@/components/Page';
import { openTab } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { leaveFor } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { say } from '@/engine/telling';
import { SysDocument } from '@/forms/SysDocument';
import { whatIsTwice } from '../records';

/** Where the invoices and notices of a company go. A released record can be looked at until somebody changes it. */
export default function CompanyInfoPage({ location: { query } }: ScreenProps) {
  const { id, readonlyPage } = query;
  const [isReadonly, setReadonly] = useState(Boolean(readonlyPage));
  const page = useRef<FormPageHandle>(null);
  return (
    <SysDocument
      ref={page}
      key={id}
      code="companyInfo"
      serviceName="customer"
      id={id}
      readonlyPage={isReadonly}
      updateReadonlyPage={setReadonly}
      // However somebody came here, a released record is changed in a new version only.
      onLoaded={({ state }) => {
        if (state.auditFormData?.status === 'RELEASE') setReadonly(true);
      }}
      validate={({ state }) => {
        const said = whatIsTwice(state.currentFormData);
        if (said) say('error', said);
        return !said;
      }}
      buttonOnClick={{ openVersions: () => openTab('/Customer/CompanyEdition', { id: page.current?.state.id }) }}
      frame={({ head, form }) => (
        <Page {...head} actions={[{ text: trStr('返回', 'Back'), onClick: () => leaveFor('/Customer/CompanyInfo') }]}>
          {form}
        </Page>
      )}
    />
  );
}
