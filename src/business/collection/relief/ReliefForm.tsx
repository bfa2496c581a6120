import { useRef } from 'react';
import { openStatement } from '@/business/statements';
import type { FormPageHandle } from '@/engine/contract';
import type { SysDocumentProps } from '@/forms/document/types';
import SysDocument from '@/forms/SysDocument';
import { openOn } from './charges';
import type { Relief } from './records';

/** The application, with the customer's statement as of the day on which it was written. */
export default function ReliefForm(props: SysDocumentProps) {
  const page = useRef<FormPageHandle>(undefined);
  const showStatement = () => {
    const { custId = '', applyDate }: Relief = page.current?.getFormData() ?? {};
    return openStatement(custId, applyDate);
  };
  return (
    <SysDocument
      {...props}
      code="waiveApplication"
      offered={{ openStatement: showStatement }}
      onDataInit={async (document) => {
        await props.onDataInit?.(document);
        // An application that was sent back goes by what is open by now.
        const relief: Relief = document.content.formData;
        if (document.id && !props.readonlyPage)
          Object.assign(relief, await openOn({ ...props.refData, ...relief }, relief));
      }}
      onLoaded={(loaded) => {
        page.current = loaded;
        return props.onLoaded?.(loaded);
      }}
    />
  );
}
