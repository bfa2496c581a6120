import { useState } from 'react';
import { Page } from '@/components/Page';
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { useHandedPage } from '@/engine/handed';
import { say } from '@/engine/telling';
import { SysDocument } from '@/forms/SysDocument';

/** There is one such document. */
const OWN = { DocumentList: 'DocumentList' };

const GROUPS = ['lawCompanyFile', 'financialFile', 'otherFile'];
const KINDS = [
  'IND',
  'HCdealer',
  'HCpublicHospital',
  'HCprivatehospital',
  'TECSanitation',
  'TECBus',
  'TECEnergy',
  'AnnualReview',
];

/** The first kind of customers of whom nothing is asked. */
const leftOut = (values: FormValues): string | undefined => {
  const rows = GROUPS.flatMap((group) => (values[group] ?? []) as FormValues[]);
  return KINDS.find((kind) => !rows.some((row) => Array.isArray(row[kind]) && row[kind].length));
};

/** Which documents customers hand in for an application. What is released here counts for all lists that are made later. */
export default function CreditDocumentListSetupPage() {
  const [isReadonly, setReadonly] = useState(false);
  const page = useHandedPage({ readonlyPage: isReadonly });
  return (
    <SysDocument
      code="DocumentList"
      serviceName="credit"
      condition={OWN}
      appendData={OWN}
      refData={{ _page: page }}
      readonlyPage={isReadonly}
      updateReadonlyPage={setReadonly}
      onLoaded={({ state }) => {
        if (state.auditFormData?.status === 'RELEASE') setReadonly(true);
      }}
      validate={({ state }) => {
        const kind = leftOut(state.currentFormData);
        if (kind) {
          say(
            'error',
            trStr(`${kind}没有勾选Apply，请至少勾选一条`, `${kind}: please tick Apply for one document at least`),
          );
        }
        return !kind;
      }}
      frame={({ head, form }) => <Page {...head}>{form}</Page>}
    />
  );
}
