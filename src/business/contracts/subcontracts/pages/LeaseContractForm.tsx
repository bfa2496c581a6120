/*
 * Puts the standard document form under a bar with one tab that is open from the start. Switching
 * has nothing to do, so the bar mainly gives the preview action its place above the form.
 */
import { Actions } from '@/components/Actions';
import { PageTabs } from '@/components/PageTabs';
import { trStr } from '@/core/utilsI18n';
import type { SysDocumentProps } from '@/forms/document/types';
import { SysDocument } from '@/forms/SysDocument';
import { textPreview } from '../textPreview';

const TAB = 'contract';

/** A lease contract, and its text. */
export default function LeaseContractForm(props: SysDocumentProps) {
  return (
    <>
      <PageTabs
        isInBody
        tabs={[{ key: TAB, text: trStr('租赁合同', 'Lease contract') }]}
        open={TAB}
        onOpen={() => {}}
        actions={<Actions actions={[textPreview(props)]} />}
      />
      <SysDocument {...props} />
    </>
  );
}
